namespace Marchwyn.UI;

/// <summary>Shows the small view of the local army while the player's terror goat runs.</summary>
public sealed class PictureInPictureTexture : Component
{
    public SceneObject TextureObject { get; set; }

    protected override void Enabled() => TerrorGoat.OnTerrorGoatStateChanged += HandleOnTerrorGoatStateChanged;

    protected override void Disabled() => TerrorGoat.OnTerrorGoatStateChanged -= HandleOnTerrorGoatStateChanged;

    private void HandleOnTerrorGoatStateChanged(TerrorGoat terrorGoat, int groupId, bool isActive)
    {
        if (groupId == Multiplayer.Client.LocalPlayer.Actor)
            TextureObject.SetActive(isActive);
    }
}
