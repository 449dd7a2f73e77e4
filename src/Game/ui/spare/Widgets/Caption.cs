/*
 * Looks the key up when InitCaption runs and stores the resulting text.
 */
namespace Marchwyn.UI;

/// <summary>A localised heading.</summary>
public sealed class Caption : Component
{
    public Text TextCaption { get; set; }

    public void InitCaption(string titleKey) => TextCaption.Value = Helpers.GetLocalizedString(titleKey);
}
