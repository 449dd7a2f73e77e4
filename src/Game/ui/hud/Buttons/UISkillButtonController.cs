namespace Marchwyn.UI;

/// <summary>Shows the buttons of the local player's skills.</summary>
public sealed class UISkillButtonController : Component
{
    public delegate void OnResetSkillButtonHandler();

    public static event OnResetSkillButtonHandler? OnResetSkillButton;
}
