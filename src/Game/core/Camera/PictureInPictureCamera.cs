namespace Marchwyn.Core;

/// <summary>Shows the local army in a small view while the main camera follows the player's terror goat.</summary>
public sealed class PictureInPictureCamera : Component
{
    private const float Height = 36;

    /// <summary>Carries the second camera.</summary>
    public SceneObject CameraObject { get; set; }

    /// <summary>The frame around the small view.</summary>
    public SceneObject PictureFrame { get; set; }

    public Image Picture { get; set; }

    public bool AllowRendering { get; private set; }

    protected override void Created()
    {
        var camera = CameraObject.GetInChildren<Camera>(includeInactive: true)!; // the scene puts it there
        var size = new Vector2(Picture.Rect.Width, Picture.Rect.Height);
        Picture.Sprite = camera.Target = new Sprite("battlefield/ownArmy", size) { IsRenderTarget = true };
    }

    protected override void Enabled()
    {
        TerrorGoat.OnTerrorGoatStateChanged += HandleOnTerrorGoatStateChanged;
        GameController.OnRestart += HandleOnRestart;
    }

    protected override void Disabled()
    {
        TerrorGoat.OnTerrorGoatStateChanged -= HandleOnTerrorGoatStateChanged;
        GameController.OnRestart -= HandleOnRestart;
    }

    protected override void LateFrame()
    {
        if (!AllowRendering || !SwarmGroupController.Instance.Exists())
            return;
        var center = SwarmGroupController.Instance.GetGroupCenter();
        CameraObject.Position = new Vector3(center.X, Height, center.Z - CameraController.BackOffset);
    }

    private void HandleOnTerrorGoatStateChanged(TerrorGoat terrorGoat, int groupId, bool isActive)
    {
        if (groupId == Multiplayer.Client.LocalPlayer.Actor)
            Show(isActive);
    }

    // a match may end while the goat is still running
    private void HandleOnRestart() => Show(false);

    private void Show(bool isActive)
    {
        AllowRendering = isActive;
        CameraObject.SetActive(isActive);
        PictureFrame.SetActive(isActive);
    }
}
