namespace Marchwyn.Core;

/// <summary>
/// Controls the battle camera: it follows the local army with some look-ahead, or shows another target.
/// </summary>
public sealed partial class CameraController : Component
{
    private const float TabletAspect = 1.5f;
    internal const float BackOffset = 20;
    private const float Height = 21;
    private const float DeathHeight = 23;
    private const float ResetSize = 5;
    private const int LastTutorialStepSize = 35;

    /// <summary>The factor by which the camera's pitch of 45 degrees shortens heights and depths on screen.</summary>
    public static readonly float Foreshortening = MathF.Sqrt(0.5f);

    private Camera currentCamera;
    private Vector3? staticTargetPos;
    private Vector3 enemyOffset;
    private Vector3 deathTargetPosition;
    private bool followSwarm;
    private bool followTerrorGoat;
    private bool viewStaticArea;
    private bool deathMovement;
    private TerrorGoat? currentTerrorGoat;

    public static CameraController Instance { get; private set; }

    public float SwarmCameraYOffset { get; set; }

    public SwarmGroupController? FollowSwarmTarget { get; private set; }

    /// <summary>A temporary replacement for the followed army.</summary>
    public SwarmGroupController? OverrideFollowSwarmTarget { get; private set; }

    /// <summary>The army that is followed now.</summary>
    public SwarmGroupController? CurrentFollowSwarmTarget { get; private set; }

    /// <summary>The ground point in the middle of the view.</summary>
    public Vector3 Focus => new(Object.Position.X, 0, Object.Position.Z + Object.Position.Y);

    /// <summary>The share of its usual speed at which it moves and zooms, until it follows an army again.</summary>
    public float Pace { get; set; } = 1;

    /// <summary>Shows a place at once; from there it goes on to what it was told to view.</summary>
    public void CutTo(Vector3 position, float size)
    {
        Object.Position = new Vector3(position.X, Height, position.Z - BackOffset);
        currentCamera.Size = size;
        velocity = Vector3.Zero;
    }

    /// <summary>Follows an army; an enemy's is shown with an offset.</summary>
    public void FollowSwarm(SwarmGroupController army, bool isEnemy) =>
        FollowSwarm(army, isEnemy ? new Vector3(15, 30, 0) : Vector3.Zero);

    public void FollowSwarm(SwarmGroupController army, Vector3 offset)
    {
        enemyOffset = offset;
        FollowSwarmTarget = CurrentFollowSwarmTarget = army;
        (followSwarm, viewStaticArea, deathMovement) = (true, false, false);
        Pace = 1;
    }

    public void FollowSwarmAtMissionTutorial(SwarmGroupController army, bool isUseOffset)
    {
        enemyOffset = isUseOffset ? new Vector3(0, 20, 0) : Vector3.Zero;
        FollowSwarmTarget = CurrentFollowSwarmTarget = army;
    }

    [PublicAPI]
    public void InitFollowSwarm(SwarmGroupController army, Vector3 position)
    {
        FollowSwarmTarget = CurrentFollowSwarmTarget = army;
        Object.Position = position;
        velocity = Vector3.Zero;
    }

    public void OverrideFollowSwarm(SwarmGroupController? army)
    {
        OverrideFollowSwarmTarget = army;
        CurrentFollowSwarmTarget = army ?? FollowSwarmTarget;
        (followSwarm, viewStaticArea) = (true, false);
    }

    /// <summary>Shows the position where the army was destroyed.</summary>
    public void ZoomToLastSwarm(Vector3 position, bool setTargetSizeForLastTutorialStep)
    {
        FollowSwarmTarget = CurrentFollowSwarmTarget = null;
        cameraTargetSize = setTargetSizeForLastTutorialStep
            ? LastTutorialStepSize
            : Balancing.Instance.DefaultZoom * 0.5f;
        deathTargetPosition = new Vector3(position.X, DeathHeight, position.Z - BackOffset);
        deathMovement = true;
    }

    public void ViewStaticArea(Vector3 position, int cameraTargetSize)
    {
        staticTargetPos = position;
        this.cameraTargetSize = cameraTargetSize;
        (followSwarm, viewStaticArea) = (false, true);
    }

    public void Reset()
    {
        followSwarm = followTerrorGoat = deathMovement = false;
        viewStaticArea = true;
        staticTargetPos = null;
        enemyOffset = Vector3.Zero;
        StopZoomOut();
        zoomMultiplier = 1;
        currentCamera.Size = cameraTargetSize = ResetSize;
    }

    public bool GetIsTabletAspect() => currentCamera.TargetSize.X / currentCamera.TargetSize.Y < TabletAspect;

    [PublicAPI]
    public int GetCurrentSwarmCount() => FollowSwarmTarget.OrNull()?.GetSwarmCount() ?? 0;

    [PublicAPI]
    public int GetCurrentSwarmGroupStrength() => FollowSwarmTarget.OrNull()?.GetGroupStrength() ?? 0;

    protected override void Created()
    {
        Instance = this;
        currentCamera = Object.GetRequired<Camera>();
        cameraTargetSize = currentCamera.Size;
    }
}
