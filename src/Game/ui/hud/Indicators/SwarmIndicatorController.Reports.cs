/*
 * Turns position reports into visible, placed and scaled indicators. A report is dropped if its
 * group is not tracked; otherwise Locate measures it against the screen's centre, GetVisibility
 * picks a state, and only InRange leads on to UpdateSwarmIndicator, while any other state disables
 * the indicator. The emoji overload first fills the bubble and then takes the same path.
 * IndicatorScaleFactor is shared: each placement overwrites it, and the border band may depend on
 * it.
 */
namespace Marchwyn.UI;

// Decides for each reported position whether, where and how large its indicator is shown.
public sealed partial class SwarmIndicatorController
{
    /// <summary>The level that targets other than armies report; it is above that of every army.</summary>
    public const int NonArmyStrength = 10;

    private const float FullScaleDistance = 25;
    /// <summary>
    /// For all types but armies, which scale with distance, and emoji reactions, whose scale is
    /// left alone here.
    /// </summary>
    private const float CampScale = 0.8f;

    private readonly Dictionary<int, ArmyDebugState> armyVisibilityStates = [];

    /// <summary>Records the outcome of each target's last report in <see cref="ArmyVisibilityStates"/>.</summary>
    public bool DebugEnabled { get; set; }

    [PublicAPI]
    public IReadOnlyDictionary<int, ArmyDebugState> ArmyVisibilityStates => armyVisibilityStates;

    /// <summary>The scale of the indicator that was placed last.</summary>
    public float IndicatorScaleFactor { get; set; } = 1;

    public void NewSwarmIndicatorPositionReported(
        int groupId,
        IndicatorType indicatorType,
        Vector3 swarmWorldPos,
        int boidCount,
        bool isHiddenInTrees,
        int groupStrength
    )
    {
        // An ignored report leaves an existing indicator as it is; it does not hide it.
        if (!IsTracked(groupId) || Camera.Main is not { } camera)
            return;
        var report = Locate(camera, swarmWorldPos);
        // A factor for the display distance, not a distance itself.
        float range = GetDetectionScale(boidCount);
        var state = GetVisibility(indicatorType, report, range, isHiddenInTrees, groupStrength);
        if (DebugEnabled)
            armyVisibilityStates[groupId] = report with { VisibilityState = state };

        if (state != ArmyDebugVisibilityStates.InRange)
            DisableSwarmInidicator(groupId);
        else if (GetSwarmIndicator(groupId, indicatorType) is { } indicator)
        {
            UpdateSwarmIndicator(indicator, indicatorType, report, range);
            // the comparison also changes when the local army grows or shrinks
            if (indicatorType == IndicatorType.Army)
                UpdateSwarmIndicatorVisual(indicator, boidCount);
        }
    }

    /// <summary>A report with an emoji and its sender; <paramref name="optionalData"/> is the emoji's id.</summary>
    public void NewSwarmIndicatorPositionReported(
        int groupId,
        IndicatorType indicatorType,
        Vector3 swarmWorldPos,
        int boidCount,
        bool isHiddenInTrees,
        int groupStrength,
        int optionalData,
        int networkActorId,
        string playerName,
        bool isPlayerGroup
    )
    {
        if (indicatorType == IndicatorType.EmojiReaction)
        {
            // Without an emoji bubble for this group the whole report is dropped, its position
            // included.
            if (GetSwarmIndicator(groupId, indicatorType) is not EmojiReactionSwarmIndicator indicator)
                return;
            indicator.SetEmoji(optionalData, false);
            // If the sender is no longer in the room, the bubble keeps its previous sender but
            // still shows the new emoji.
            if (Multiplayer.Client.Room.Find(networkActorId) is { } sender)
                indicator.SetSender(sender, playerName, isPlayerGroup);
        }
        NewSwarmIndicatorPositionReported(
            groupId,
            indicatorType,
            swarmWorldPos,
            boidCount,
            isHiddenInTrees,
            groupStrength
        );
    }

    /// <summary>Also true while there is no local army.</summary>
    public static bool IsOwnGroup(int groupId) =>
        !SwarmGroupController.Instance.Exists() || SwarmGroupController.Instance.GetGroupID() == groupId;

    /// <summary>
    /// While the last-man-standing indicator is on, trees hide nobody.
    /// </summary>
    public bool IsTrulyHiddenInTrees(bool isHiddenInTrees) => isHiddenInTrees && !isShowLastManStandingIndicator;

    /// <summary>
    /// IsOwnGroup is also true without a local army, so whatever passes this check can ask
    /// SwarmGroupController for the local group's strength and size.
    /// </summary>
    private bool IsTracked(int groupId) => !IsOwnGroup(groupId) && IsRunning && TimeController.Instance.IsGameRunning;

    /// <summary>Large armies are noticed from farther away.</summary>
    private static float GetDetectionScale(int boidCount) =>
        Helpers.FXLinear(
            boidCount,
            1,
            Balancing.Instance.MaxBoidAmount,
            1,
            Balancing.Instance.IndicatorArmySizeRelativDetectionScale,
            true
        );

    private ArmyDebugState Locate(Camera camera, Vector3 worldPosition)
    {
        var ray = camera.ScreenToRay(camera.TargetSize / 2);
        // Follows the ray from the screen's centre to the ground plane Y = 0. From (0, 20, -10)
        // along (0, -0.8, 0.6) the quotient is -25, which gives (0, 0, 5). The camera must not
        // look exactly horizontally, as the quotient needs a direction with a Y part.
        var screenCenterWorldPos = ray.Origin - ray.Direction * (ray.Origin.Y / ray.Direction.Y);
        // Height is dropped so that the distance is measured along the ground and the screen
        // position is that of the point below the target.
        var onGround = worldPosition with { Y = 0 };
        return new ArmyDebugState(
            ArmyDebugVisibilityStates.Undefined,
            Vector3.Distance(screenCenterWorldPos, onGround),
            onGround,
            GetScreenFromViewportPoint(camera.ToViewport(onGround))
        );
    }

    /// <summary>
    /// The first rule that matches decides. Distance and size are tested only for armies and emoji
    /// reactions, so treasures and camps get an indicator however far away they are.
    /// </summary>
    private ArmyDebugVisibilityStates GetVisibility(
        IndicatorType type,
        in ArmyDebugState report,
        float detectionScale,
        bool isHiddenInTrees,
        int groupStrength
    )
    {
        // Undefined is not InRange, so the caller disables the indicator of a rune stone.
        if (type == IndicatorType.RuneStone)
            return ArmyDebugVisibilityStates.Undefined;
        if (type is IndicatorType.Army or IndicatorType.EmojiReaction)
        {
            if (report.Distance >= GetMaxIndicatorDisplayDistance(detectionScale))
                return ArmyDebugVisibilityStates.OutOfRange;
            if (GetHideSmallerSwarms(groupStrength))
                return ArmyDebugVisibilityStates.HiddenForSize;
        }
        // An emoji within range is shown even if its sender is on screen or among trees; the other
        // types need an indicator only outside the camera area.
        return type == IndicatorType.EmojiReaction ? ArmyDebugVisibilityStates.InRange
            : WithinCameraArea(report.ScreenPos, type) ? ArmyDebugVisibilityStates.OnScreen
            : IsTrulyHiddenInTrees(isHiddenInTrees) ? ArmyDebugVisibilityStates.HiddenInTrees
            : ArmyDebugVisibilityStates.InRange;
    }

    /// <summary>
    /// Only strictly weaker groups are hidden: against a local strength of 3, a group of 2
    /// disappears and one of 3 stays.
    /// </summary>
    private bool GetHideSmallerSwarms(int groupStrength) =>
        !isShowLastManStandingIndicator
        && Balancing.Instance.HideIndicatorOfSmallerPlayers
        && groupStrength < SwarmGroupController.Instance.GetGroupStrength();

    /// <summary>
    /// Infinity switches the distance test off, so that the remaining opponents can be found from
    /// anywhere.
    /// </summary>
    private float GetMaxIndicatorDisplayDistance(float detectionScale) =>
        isShowLastManStandingIndicator
            ? float.PositiveInfinity
            : Balancing.Instance.MaxIndiciatorDisplayDistance * detectionScale;

    private void UpdateSwarmIndicator(
        SwarmIndicator indicator,
        IndicatorType type,
        in ArmyDebugState report,
        float detectionScale
    )
    {
        var tuning = Balancing.Instance;
        // Direction and bounds are read before IndicatorScaleFactor changes below, so with
        // AdjustPositionToScale their band follows the indicator placed before this one.
        var direction = GetOffscreenTargetDirection(report.ScreenPos, type);
        var bounds = GetBounds(type);
        // Computed for every type, although only armies are drawn at this scale, because
        // GetBorderOffset can use it too. The far end of the scale stays finite even when the
        // display distance is unlimited.
        IndicatorScaleFactor = Helpers.FXLinear(
            report.Distance,
            FullScaleDistance,
            tuning.MaxIndiciatorDisplayDistance * detectionScale,
            tuning.IndicatorMaxScale,
            tuning.IndicatorMinScale,
            true
        );

        // Must be read before SetActive. An indicator that was hidden jumps to its place instead
        // of gliding there from where it was last seen.
        bool appears = !indicator.Object.IsSelfActive;
        indicator.Object.SetActive(true);
        // Set before the search for a place, because FindFreePlace uses the footprint, which grows
        // with the scale.
        if (type != IndicatorType.EmojiReaction)
            indicator.Object.LocalScale = new Vector3(type == IndicatorType.Army ? IndicatorScaleFactor : CampScale);
        indicator.SetScreenPosition(FindFreePlace(indicator, report.ScreenPos, bounds), instant: appears);
        indicator.UpdateIndicatorDirection(direction, type);
    }

    /// <summary>
    /// An army of equal size counts as weaker: 50 against 50 makes the comparison false, which sets
    /// "IsWeaker".
    /// </summary>
    private static void UpdateSwarmIndicatorVisual(SwarmIndicator indicator, int boidCount) =>
        indicator.UpdateIndicatorStrength(boidCount, SwarmGroupController.Instance.GetGroupBoidCount() < boidCount);

    /// <summary>
    /// Refreshes the strength display as soon as a group's size changes, without waiting for its
    /// next position report.
    /// </summary>
    private void OnPlayerSwarmGroupSizeChanged(int groupId, int newAmount, Color color)
    {
        if (IsTracked(groupId) && GetSwarmIndicator(groupId, IndicatorType.Army) is { } indicator)
            UpdateSwarmIndicatorVisual(indicator, newAmount);
    }

    /// <summary>Where a reported target is, and why its indicator is shown or not.</summary>
    /// <param name="Distance">On the ground, from the screen's centre.</param>
    public readonly record struct ArmyDebugState(
        ArmyDebugVisibilityStates VisibilityState,
        float Distance,
        Vector3 WorldPos,
        Vector2 ScreenPos
    );
}
