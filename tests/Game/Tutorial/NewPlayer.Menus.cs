namespace Marchwyn.Tests.Game.Tutorial;

/// <summary>What he does in the menus while no dialog is open.</summary>
internal sealed partial class NewPlayer
{
    private void ActInMenus() => Advance();
}
