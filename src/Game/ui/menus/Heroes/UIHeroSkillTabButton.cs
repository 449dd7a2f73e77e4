/*
 * Passes its toggle's changes on as a static event, raised only when the toggle is switched on, so
 * that switching off stays silent.
 */
namespace Marchwyn.UI;

/// <summary>A star tab of the summon panel.</summary>
public sealed class UIHeroSkillTabButton : Component
{
    [PublicAPI]
    public static event Action? OnHeroSkillTabButtonClicked;

    public void Select(bool select)
    {
        if (select)
            OnHeroSkillTabButtonClicked?.Invoke();
    }

    protected override void Created() => Object.GetRequired<Toggle>().Changed += Select;
}
