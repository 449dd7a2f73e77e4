/*
 * Runs a coin through appearing, being taken and respawning. Coming into view fades it in and
 * switches its collider on, and leaving does the reverse. A touch by a swarm or goat of a known
 * army starts a cooldown, but only an army of this client is paid. During the cooldown, view
 * changes just update isVisible, which Respawn reads to show the coin at once or leave it hidden
 * until it is next seen.
 */
namespace Marchwyn.Environment;

/// <summary>A coin on the ground. Coins are local to each client, and nothing is sent.</summary>
public sealed class CollectableGold : Component, IContactEntered
{
    public delegate void OnPlayerPickedUpGoldHandler(int playerId, int amount, Vector3 origin, bool isPlayerSwarm);

    public static event OnPlayerPickedUpGoldHandler? OnPlayerPickedUpGold;

    private const float FadeSeconds = 0.25f;
    private const float JumpHeight = 5;

    private int goldValue;
    private bool isVisible;
    private bool isInCoolDown;
    private NumberTween fade;
    private NumberTween jump;

    public Animator Animator { get; set; }
    public LiveMissionHelper? LiveMissionHelper { get; set; }

    /// <summary>Shows the value when the coin is taken.</summary>
    public SceneObject GoUICanvas { get; set; }
    public TextRenderer TextGoldAmount { get; set; }
    public SpriteRenderer SpriteRenderer { get; set; }
    public ShadowRenderer Shadow { get; set; }
    public CircleContact SphereCollider { get; set; }

    /// <summary>The respawn delay in seconds; the maximum is exclusive.</summary>
    public int MinRespawnTime { get; set; } = 30;
    public int MaxRespawnTime { get; set; } = 60;
    public float HideUITime { get; set; } = 2;

    public int ID { get; set; }

    public void ContactEntered(ContactShape other)
    {
        if (other.Object.Tag == "Obstacle")
        {
            Object.SetActive(false);
            return;
        }
        // A swarm's group id is tried first, then a goat's; with neither collider the id stays
        // null and the touch is ignored below.
        int? armyId =
            other.Get<WholeSwarmCollider>()?.CurrentSwarmController.GetGroupId()
            ?? other.Get<TerrorGoatCollider>()?.CurrentTerrorGoat.GroupId;
        if (isInCoolDown || armyId is not { } id || SwarmsController.Instance.GetSwarmGroupByID(id) is not { } army)
            return;
        if (isVisible)
            ShowValue();
        JumpUp();
        // Must come before isInCoolDown is set, since EnableGold returns early during the cooldown
        // and the coin would stay visible and touchable.
        EnableGold(false);
        if (army.IsMine())
            AwardGold(id);
        isInCoolDown = true;
        CallLater(nameof(HideUI), HideUITime);
        // By default this is 30 to 59 whole seconds, well after HideUI at 2, so the value is gone
        // before the coin returns.
        CallLater(nameof(Respawn), RandomNumbers.Shared.Range(MinRespawnTime, MaxRespawnTime));
    }

    protected override void Created()
    {
        fade = new NumberTween(this, SetAlpha);
        jump = new NumberTween(this, SetHeight);
        SpriteRenderer.CameIntoView += HandleCameIntoView;
        SpriteRenderer.WentOutOfView += HandleWentOutOfView;
        SphereCollider.IsEnabled = false;
    }

    protected override void Enabled()
    {
        // Rolled on enabling and not in Respawn, so a coin that stays enabled keeps its value.
        // Round takes halves to the even number: 2.5 gives 2 and 3.5 gives 4.
        var range = Balancing.Instance.InGameLevelGoldValue;
        goldValue = (int)MathF.Round(RandomNumbers.Shared.Range(range.X, range.Y));
        TextGoldAmount.Value = $"+{goldValue}";
    }

    private void AwardGold(int armyId)
    {
        // Missions count only the army whose id is the local actor number, and advance by the
        // coin's value; quests advance by one per coin.
        if (armyId == Multiplayer.Client.LocalPlayer.Actor)
            MissionController.Instance.CheckMission(MissionType.MapProp, MissionTarget.Gold, goldValue);
        if (!TutorialController.Instance.IsInTutorial)
            QuestController.Instance.CheckQuests(QuestType.Collect, QuestTargetType.Gold, 1);
        OnPlayerPickedUpGold?.Invoke(armyId, goldValue, Object.Position, true);
        CurrencyGold.AddGold(goldValue);
    }

    private void EnableGold(bool active)
    {
        if (isInCoolDown)
            return;
        // Starts from the current alpha, so reversing a half-finished fade doesn't make the coin
        // flicker.
        fade.Play(SpriteRenderer.Color.A, active ? 1 : 0, FadeSeconds);
        LiveMissionHelper.OrNull()?.SetVisible(active);
        SphereCollider.IsEnabled = active;
    }

    private void SetAlpha(float alpha)
    {
        SpriteRenderer.Color = SpriteRenderer.Color.WithAlpha(alpha);
        Shadow.Alpha = alpha;
    }

    private void ShowValue()
    {
        GoUICanvas.SetActive(true);
        Animator.SetTrigger("StartAppear");
    }

    private void HideUI() => GoUICanvas.SetActive(false);

    private void JumpUp() => jump.Play(SpriteRenderer.Object.LocalPosition.Y, JumpHeight, FadeSeconds);

    private void SetHeight(float height) =>
        SpriteRenderer.Object.LocalPosition = SpriteRenderer.Object.LocalPosition with { Y = height };

    private void Respawn()
    {
        // Cleared first, or EnableGold below would return without doing anything.
        isInCoolDown = false;
        jump.Stop();
        SpriteRenderer.Object.LocalPosition = Vector3.Zero;
        if (isVisible)
            EnableGold(true);
    }

    private void HandleCameIntoView()
    {
        isVisible = true;
        EnableGold(true);
    }

    private void HandleWentOutOfView()
    {
        isVisible = false;
        EnableGold(false);
    }
}
