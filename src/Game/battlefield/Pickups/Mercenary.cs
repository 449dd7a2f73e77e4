namespace Marchwyn.Pickups;

/// <summary>
/// A group of free soldiers that joins the first army to reach it, and respawns later. Each client simulates its own
/// groups; the master's soldier count is authoritative.
/// </summary>
public sealed partial class Mercenary : Component, IContactEntered
{
    private const int PickSeed = 1;
    private const float AppearSeconds = 0.35f;

    private static readonly List<Mercenary> Groups = [];
    private static readonly Dictionary<(int Members, int Size), int[]> StandingMembers = [];

    private NumberTween appear;
    private WeightedRandom<int> weightedRandom;
    private SpriteRenderer[] spriteRenderers = [];
    private bool isBusy;
    private bool isVisible;
    private bool isRenderSprites;

    /// <summary>Points at the group in a tutorial mission.</summary>
    public TutorialMissionHelper? TutorialMissionHelper { get; set; }

    /// <summary>The respawn delay in seconds.</summary>
    public float RespawnTimer { get; set; } = 10;

    /// <summary>All soldiers of the group; a random subset is active.</summary>
    public List<SceneObject> GroupMembers { get; set; } = [];

    /// <summary>The weights of the group sizes, from one soldier up.</summary>
    public List<int> Probabilities { get; set; } = [50, 30, 10, 5, 5];

    public CircleContact SphereCollider { get; set; }

    public byte GroupSize { get; private set; } = 1;

    /// <summary>Whether the group can be collected.</summary>
    public bool IsAnySoldierActive() => GroupMembers.Exists(static member => member.IsActive);

    /// <summary>The nearest group that can be collected; null when there is none.</summary>
    public static Mercenary? GetNearest(Vector3 point)
    {
        Mercenary? nearest = null;
        float minDistance = float.PositiveInfinity;
        foreach (var group in Groups)
        {
            float distance = Vector3.DistanceSquared(group.Object.Position, point);
            if (distance < minDistance && group.IsAnySoldierActive())
                (nearest, minDistance) = (group, distance);
        }
        return nearest;
    }

    /// <summary>Finds the renderers that are switched off while the group is off screen.</summary>
    public void GetSprites() =>
        spriteRenderers = [
            .. GroupMembers.SelectMany(static member => member.GetAllInChildren<SpriteRenderer>(includeInactive: true)),
        ];

    public void ContactEntered(ContactShape other)
    {
        if (other.Object.Tag == "Obstacle")
        {
            Object.SetActive(false);
            return;
        }
        if (
            isBusy
            || other.Get<CollectSwarmCollider>()?.CurrentSwarmController is not { } swarm
            || swarm.ParentGroup is not { IsGoldenGoat: false }
        )
            return;
        SphereCollider.IsEnabled = false;
        isBusy = true;
        var positions = GroupMembers
            .Where(static member => member.IsActive)
            .Select(static member => member.Position)
            .ToArray();
        Hide();
        swarm.AddBoidsFromMercenary(positions.Length, positions, false, false);
        isBusy = false;
    }

    /// <summary>Makes the group what it is on the master's client; 0 means that it was just collected.</summary>
    internal void SetSize(byte size)
    {
        if (!Object.IsActive || size > GroupMembers.Count)
            return;
        CancelCalls(nameof(Reenable));
        if (size == 0)
            Hide();
        else
            Show(size);
    }

    protected override void Created()
    {
        weightedRandom = CreatePicker();
        appear = new NumberTween(this, ScaleMembers);
        appear.Ease(Ease.OutBack);
        GetSprites();
        var groupRenderer = Object.GetRequired<SpriteRenderer>();
        groupRenderer.CameIntoView += HandleCameIntoView;
        groupRenderer.WentOutOfView += HandleWentOutOfView;
        foreach (var member in GroupMembers)
            member.Get<SingleBoidIdleAnimation>()?.Init();
    }

    protected override void Enabled()
    {
        Groups.Add(this);
        Show(PickGroupSize(FirstPhase));
    }

    protected override void Disabled() => Groups.Remove(this);

    protected override void Frame()
    {
        if (isVisible == isRenderSprites)
            return;
        isRenderSprites = isVisible;
        foreach (var renderer in spriteRenderers)
            renderer.IsEnabled = isVisible;
    }

    /// <summary>Respawns the group.</summary>
    private void Reenable()
    {
        Show(PickGroupSize(CurrentPhase));
        if (!isVisible)
            return;
        ScaleMembers(0);
        appear.Play(0, 1, AppearSeconds);
    }

    private void ScaleMembers(float scale)
    {
        foreach (var member in GroupMembers)
            member.LocalScale = new Vector3(scale);
    }

    private void Show(byte size)
    {
        GroupSize = size;
        int[] activeIndices = GetStandingMembers(GroupMembers.Count, GroupSize);
        for (int i = 0; i < GroupMembers.Count; i++)
            GroupMembers[i].SetActive(activeIndices.Contains(i));
        ShowSoldiers();
        SphereCollider.IsEnabled = true;
    }

    private static int[] GetStandingMembers(int members, int size)
    {
        if (!StandingMembers.TryGetValue((members, size), out int[]? indices))
            StandingMembers[(members, size)] = indices =
                Helpers.GetIndexOfNRandomMembers(members, size, PickSeed) ?? [];
        return indices;
    }

    private void Hide()
    {
        HideSoldiers();
        foreach (var member in GroupMembers)
            member.SetActive(false);
        SphereCollider.IsEnabled = false;
        CallLater(nameof(Reenable), RespawnTimer);
    }

    private void HandleCameIntoView()
    {
        isVisible = true;
        ShowSoldiers();
    }

    private void HandleWentOutOfView()
    {
        isVisible = false;
        HideSoldiers();
    }

    /// <summary>Soldiers are animated only while on screen.</summary>
    private void ShowSoldiers()
    {
        if (isVisible)
        {
            foreach (var member in GroupMembers)
            {
                if (member.IsActive)
                    member.Get<SingleBoidIdleAnimation>()?.StartAnimate();
            }
        }
        if (IsAnySoldierActive())
            TutorialMissionHelper.OrNull()?.SetVisible(true);
    }

    private void HideSoldiers()
    {
        foreach (var member in GroupMembers)
            member.Get<SingleBoidIdleAnimation>()?.StopAnimate();
        TutorialMissionHelper.OrNull()?.SetVisible(false);
    }
}
