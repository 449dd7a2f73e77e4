namespace Marchwyn.SwarmLogic;

public sealed partial class SwarmController
{
    // the parts of its template
    public SwarmSplitShockWaveCollider SwarmSplitShockWaveCollider { get; set; }
    public ActiveSkillSwordAttackCollider ActiveSkillSwordAttackCollider { get; set; }

    /// <summary>Turns with the heading and carries what contacts others.</summary>
    public SceneObject SwarmCenterGo { get; set; }
    public SwarmCenter SwarmCenter { get; set; }
    public WholeSwarmCollider WholeSwarmCollider { get; set; }
    public SwarmStrength SwarmStrength { get; set; }
    public SwarmBottom SwarmBottom { get; set; }
    public SwarmFX SwarmFx { get; set; }

    /// <summary>All that is written over the swarm; it lies below the army while the swarm can't be seen.</summary>
    public SceneObject Ui { get; set; }
    public SceneObject SwarmUI { get; set; }
    public SwarmLabels SwarmLabels { get; set; }
    public CanvasGroup? UiCanvasGroup { get; set; }
    public SetSwarmPlayerName SwarmPlayerNameText { get; set; }
    public UILiveMissionPlayer UiLiveMissionPlayer { get; set; }
    public SwarmCounterText SwarmCounterText { get; set; }
    public SwarmBoidCount SwarmBoidCount { get; set; }
    public SceneObject DamageTextAnchor { get; set; }
    public TextRenderer? SwarmStateText { get; set; }
}
