namespace Marchwyn.Tests.Game.Tutorial;

using System.Numerics;
using Marchwyn.Engine.Objects;
using Marchwyn.Engine.UI;
using Marchwyn.Engine.UI.Controls;
using Marchwyn.Tests.Game.Hud;
using Marchwyn.Tests.Game.Menus;
using Marchwyn.Tutorial;
using Marchwyn.UI;

/// <summary>What he does in the menus while no dialog is open. He knows no lesson: he follows the finger.</summary>
internal sealed partial class NewPlayer
{
    /// <summary>The buttons with which he gets rid of a popup, the most likely first.</summary>
    private static readonly string[] WaysOn = ["Continue", "Play", "Ok", "Cancel", "Close"];

    /// <summary>The control that the tutorial points at, if any.</summary>
    public static SceneObject? PointedAt =>
        TutorialSpotlight.Instance.Target
        ?? HudMatch
            .FindAll("UpgradeFinger")
            .Concat(HudMatch.FindAll("SkipFinger"))
            .SingleOrDefault(static finger => finger.IsActive)
            ?.Parent;

    private static bool IsOnScreen(SceneObject widget)
    {
        var centre = Widgets.ToScreen(widget.ToWorld(new Vector3((widget.Rect.Min + widget.Rect.Max) / 2, 0)));
        return centre == Vector2.Clamp(centre, Vector2.Zero, Input.ScreenSize);
    }

    private void ActInMenus()
    {
        if (PointedAt is { } control)
        {
            if (IsOnScreen(control))
                Click(control);
        }
        else if (Popup is not null)
            ClosePopup();
        else if (MenuWorld.Screen == GameScreen.OpenChest)
            Click("TapArea");
        else if (MenuWorld.Screen == GameScreen.MatchResultLiveMission)
            Click("Continue");
        else if (MenuWorld.Screen == GameScreen.MainScreen && Step == TutorialSteps.MissionTutorial)
            Click(MainUIController.Instance.PanelMain.Child("Play"));
        // the heroes' lesson ends on their screen, and the league's begins at home
        else if (MenuWorld.Screen == GameScreen.Hero && Step == TutorialSteps.LeagueTutorial)
            Click(MainUIController.Instance.PanelButtonBar.Child("Tabs/Home"));
    }

    private void ClosePopup()
    {
        var buttons = UIFeedbackController.Instance.Object.GetAllInChildren<Button>();
        Click(WaysOn.SelectMany(name => buttons.Where(button => button.Object.Name == name)).FirstOrDefault()?.Object);
    }
}
