namespace Marchwyn.UI;

/// <summary>Says how the player did in the match, with a hero who cheers or leans on his weapon.</summary>
public sealed class UIMatchVerdict : Component
{
    /// <summary>Shown after at least one won mission.</summary>
    public SceneObject Won { get; set; }
    public SceneObject Lost { get; set; }

    public Text WonText { get; set; }
    public IdleUnitAnimator Figure { get; set; }

    protected override void Enabled()
    {
        // the rows of the missions reset the results half a second later
        int wins = LiveMissionController.Instance.GetLiveMissionResults().Count(static result => result.IsLocalWinner);
        Won.SetActive(wins > 0);
        Lost.SetActive(wins == 0);
        WonText.Term = $"Panel.MatchResult.Verdict.{wins}";
        Figure.Idle = wins > 0 ? "idlePunchAir" : "defeated";
        Figure.Animations = [wins > 0 ? "idleShout" : "defeated"];
    }
}
