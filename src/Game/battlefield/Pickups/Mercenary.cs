namespace Marchwyn.Pickups;

/// <summary>
/// A few free soldiers who join the first army that reaches them; after a while others stand in their place. Every client
/// watches its own groups, and the master's count of the army's soldiers holds.
/// </summary>
public sealed partial class Mercenary : Component, IContactEntered
{
    private const int PickSeed = 1;
    private const float SecondsToAppear = 0.35f;

    private static readonly List<Mercenary> Groups = [];

    private WeightedRandom<int> weightedRandom;
    private SpriteRenderer[] spriteRenderers = [];
    private bool isBusy;
    private bool isVisible;
    private bool isRenderSprites;

    /// <summary>Points at the group in a tutorial mission.</summary>
    public TutorialMissionHelper? TutorialMissionHelper { get; set; }

    /// <summary>Seconds until others come.</summary>
    public float RespawnTimer { get; set; } = 10;

    /// <summary>All who can stand here, though seldom all at once.</summary>
    public List<SceneObject> GroupMembers { get; set; } = [];

    /// <summary>How often one stands here, how often two …</summary>
    public List<int> Probabilities { get; set; } = [50, 30, 10, 5, 5];

    public CircleContact SphereCollider { get; set; }

    public byte GroupSize { get; private set; } = 1;

    /// <summary>Somebody stands here and waits for an army.</summary>
    public bool IsAnySoldierActive() => GroupMembers.Exists(static member => member.IsActive);

    /// <summary>The closest group that waits for an army; null while there is none.</summary>
    public static Mercenary? GetNearest(Vector3 point)
    {
        Mercenary? nearest = null;
        float least = float.PositiveInfinity;
        foreach (var group in Groups)
        {
            float distance = Vector3.DistanceSquared(group.Object.Position, point);
            if (distance < least && group.IsAnySoldierActive())
                (nearest, least) = (group, distance);
        }
        return nearest;
    }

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
        var places = GroupMembers
            .Where(static member => member.IsActive)
            .Select(static member => member.Position)
            .ToArray();
        Hide();
        swarm.AddBoidsFromMercenary(places.Length, places, false, false);
        isBusy = false;
    }

    protected override void Created()
    {
        weightedRandom = CreatePicker();
        spriteRenderers =
        [
            .. GroupMembers.SelectMany(static member => member.GetAllInChildren<SpriteRenderer>(inactiveToo: true)),
        ];
        var view = Object.Need<SpriteRenderer>();
        view.CameIntoView += HandleCameIntoView;
        view.WentOutOfView += HandleWentOutOfView;
        foreach (var member in GroupMembers)
            member.Get<SingleBoidIdleAnimation>()?.Init();
    }

    protected override void Enabled()
    {
        Groups.Add(this);
        Show(FirstPhase);
    }

    protected override void Disabled() => Groups.Remove(this);

    protected override void Frame()
    {
        if (isVisible == isRenderSprites)
            return;
        isRenderSprites = isVisible;
        foreach (var picture in spriteRenderers)
            picture.IsEnabled = isVisible;
    }

    /// <summary>The place fills again.</summary>
    private void Reenable()
    {
        Show(CurrentPhase);
        if (!isVisible)
            return;
        foreach (var member in GroupMembers)
        {
            member.LocalScale = Vector3.Zero;
            member.ScaleTo(1, SecondsToAppear).Ease(Ease.OutBack);
        }
    }

    private void Show(int phase)
    {
        GroupSize = DrawSize(phase);
        int[] standing = Helpers.GetIndexOfNRandomMembers(GroupMembers.Count, GroupSize, PickSeed) ?? [];
        for (int i = 0; i < GroupMembers.Count; i++)
            GroupMembers[i].SetActive(standing.Contains(i));
        ShowSoldiers();
        SphereCollider.IsEnabled = true;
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

    /// <summary>Only who is seen moves.</summary>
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
