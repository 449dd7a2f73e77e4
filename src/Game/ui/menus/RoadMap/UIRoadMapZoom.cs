/*
 * Moves and scales the map between a normal and a focused view of the player's island, both looked
 * up by stage. Menu changes set isZoomedIn, and ApplyZoom turns it into ZoomIn or ZoomOut; a
 * league data update applies the same view to the new stage. Closing the island tour dialog starts
 * a routine that pans over the map and announces the islands through OnRoadMapMove. Zooms and the
 * tour share the zoom field, so that a new movement can stop the one before.
 */
namespace Marchwyn.UI;

/// <summary>Zooms in on the player's island while the play panel is open, and tours the map in the tutorial.</summary>
public sealed class UIRoadMapZoom : Component
{
    private const float ZoomInSeconds = 0.4f;
    private const float ZoomOutSeconds = 0.6f;
    private const float ZoomedAlpha = 0.4f;
    private const float TourSeconds = 15;

    private static readonly Vector2 TourEnd = new(-320, -140);

    /// <summary>
    /// Raised when the view is about to change, inwards or outwards, before the map moves.
    /// </summary>
    public static event Action? OnUiRoadMapZoomStarted;

    /// <summary>The tour has reached the island with this index.</summary>
    public static event Action<int>? OnRoadMapMove;

    private Vector2 oldPosition;
    private Quaternion oldRotation;
    private bool isZoomedIn;
    private Tween? zoom;

    public Rect RectTransform { get; set; }

    /// <summary>A decoration that recedes once the map has moved.</summary>
    public Image Image { get; set; }

    // by stage
    public List<Vector2> IslandNormalAnchorPositions { get; set; } = [];
    public List<Vector2> IslandFocusAnchorPositions { get; set; } = [];
    public List<float> IslandNormalScales { get; set; } = [];
    public List<float> IslandFocusScales { get; set; } = [];

    public void ZoomIn() => Zoom(IslandFocusAnchorPositions, IslandFocusScales, ZoomInSeconds);

    public void ZoomOut() => Zoom(IslandNormalAnchorPositions, IslandNormalScales, ZoomOutSeconds);

    public IEnumerator<Wait> PlayTutorialIslandAnimation()
    {
        // The tour names island n after 2 + n * 1.36 seconds. With nine islands the last comes at
        // about 14.3 seconds, and the routine ends at about 15.6, just after the 15 second pan.
        const float stepSeconds = TourSeconds / 11;
        // A zoom still running would pull at the same position and scale.
        zoom?.Stop();
        zoom = Tweens
            .Sequence(this)
            .Join(RectTransform.Object.ScaleTo(1, TourSeconds / 2).Ease(Ease.InOutSine))
            .Join(RectTransform.MoveTo(TourEnd, TourSeconds).Ease(Ease.InOutSine));
        yield return Wait.Seconds(2);
        for (int island = 1; island <= LeagueDataController.MaxStage; island++)
        {
            yield return Wait.Seconds(stepSeconds);
            OnRoadMapMove?.Invoke(island);
        }
        yield return Wait.Seconds(stepSeconds);
        TutorialController.Instance.FinishIslandTour();
    }

    protected override void Created() =>
        (oldPosition, oldRotation) = (RectTransform.At, RectTransform.Object.LocalRotation);

    protected override void Enabled()
    {
        // Stopped before the resets below, which a running tween would overwrite.
        zoom?.Stop();
        isZoomedIn = false;
        RectTransform.Object.LocalScale = Vector3.One;
        RectTransform.Object.LocalRotation = oldRotation;
        // the home screen's bars would hide the name of a southern island
        int stage = LeagueDataController.Instance.GetClampedPlayerStage();
        // A stage beyond the list falls back to the place the map had when it was created.
        RectTransform.At = stage < IslandNormalAnchorPositions.Count ? IslandNormalAnchorPositions[stage] : oldPosition;
        Image.Color = Color.White;
        MainUIController.OnMainMenuChanged += HandleOnMainMenuChanged;
        MainUIController.OnSceneLoaded += HandleOnSceneLoaded;
        LeagueDataController.OnLeagueDataUpdated += HandleOnLeagueDataUpdated;
        ZurazUIDialog.OnTutorialDialogClosed += HandleOnTutorialDialogClosed;
    }

    protected override void Disabled()
    {
        MainUIController.OnMainMenuChanged -= HandleOnMainMenuChanged;
        MainUIController.OnSceneLoaded -= HandleOnSceneLoaded;
        LeagueDataController.OnLeagueDataUpdated -= HandleOnLeagueDataUpdated;
        ZurazUIDialog.OnTutorialDialogClosed -= HandleOnTutorialDialogClosed;
    }

    private void Zoom(List<Vector2> positions, List<float> scales, float seconds)
    {
        int stage = LeagueDataController.Instance.GetClampedPlayerStage();
        // Both lists need an entry for the stage. If one is too short nothing happens, and a zoom
        // already running goes on.
        if (stage >= positions.Count || stage >= scales.Count)
            return;
        // else a long zoom out would outlast a zoom in that follows it
        zoom?.Stop();
        // The three parts run at the same time. The image fades to 0.4 on the way out as well as
        // in; Enabled makes it opaque again.
        zoom = Tweens
            .Sequence(this)
            .Join(RectTransform.Object.ScaleTo(scales[stage], seconds))
            .Join(RectTransform.MoveTo(positions[stage], seconds))
            .Join(Image.FadeTo(ZoomedAlpha, seconds));
    }

    private void HandleOnMainMenuChanged(bool isMainViewActive, bool isScreenExchange)
    {
        // The two are equal just when the view has to flip: zoomed in with the main view back, or
        // zoomed out with it gone. A repeated message raises no event, though the zoom is applied
        // again.
        if (isZoomedIn == isMainViewActive)
            OnUiRoadMapZoomStarted?.Invoke();
        isZoomedIn = !isMainViewActive;
        ApplyZoom();
    }

    // opening any screen closes the play panel too
    private void HandleOnSceneLoaded()
    {
        if (isZoomedIn)
            ZoomOut();
        // Cleared so that a later league data update doesn't zoom in again.
        isZoomedIn = false;
    }

    private void HandleOnLeagueDataUpdated(LeagueDataEntry leagueDataEntry) => ApplyZoom();

    private void ApplyZoom()
    {
        if (isZoomedIn)
            ZoomIn();
        else
            ZoomOut();
    }

    private void HandleOnTutorialDialogClosed(int dialogIndex)
    {
        if (dialogIndex == TutorialDialogs.IslandTour)
            StartRoutine(PlayTutorialIslandAnimation());
    }
}
