namespace Marchwyn.ActiveSkills;

/// <summary>The box ahead of a splitting swarm; the master stuns the enemies that it meets.</summary>
public sealed class SwarmSplitShockWaveCollider : Component, IContactEntered
{
    private const float ShockWaveSeconds = 0.5f;

    private readonly HashSet<int> swarmsToStun = [];

    public delegate void OnSwarmsToStunHandler(int[] swarmIds, int groupId);

    public static event OnSwarmsToStunHandler? OnSwarmsToStun;

    public SwarmController ParentSwarmController { get; set; }
    public BoxContact BoxCollider { get; set; }

    public void ContactEntered(ContactShape other)
    {
        if (other.GetVulnerableEnemy(ParentSwarmController.GetGroupId()) is { IsGoldenGoat: false } swarm)
            swarmsToStun.Add(swarm.GetSwarmId());
    }

    protected override void Enabled()
    {
        StopRoutines();
        BoxCollider.IsEnabled = false;
        SwarmController.OnSwarmSplit += HandleOnSwarmSplit;
    }

    protected override void Disabled() => SwarmController.OnSwarmSplit -= HandleOnSwarmSplit;

    private void HandleOnSwarmSplit(SwarmController swarm, int shockWaveScale)
    {
        if (swarm != ParentSwarmController)
            return;
        var size = swarm.SwarmCenter.ColliderSize.LocalScale;
        Object.LocalScale = (size + new Vector3(1, 1, shockWaveScale)) / size.X;
        // on every client: the effect takes its size from this object, and any client may be the master at the end
        StopRoutines();
        StartRoutine(RunShockWave());
    }

    private IEnumerator<Wait> RunShockWave()
    {
        swarmsToStun.Clear();
        BoxCollider.IsEnabled = true;
        yield return Wait.Seconds(ShockWaveSeconds);

        if (swarmsToStun.Count > 0 && Multiplayer.Client.IsMaster)
            OnSwarmsToStun?.Invoke([.. swarmsToStun], ParentSwarmController.GetGroupId());
        BoxCollider.IsEnabled = false;
    }
}
