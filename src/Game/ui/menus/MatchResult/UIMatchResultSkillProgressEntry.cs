namespace Marchwyn.UI;

/// <summary>A row of the skills panel, collapsed until an animation scales it up.</summary>
public sealed class UIMatchResultSkillProgressEntry : Component
{
    public SceneObject Content { get; set; }

    /// <summary>For the row's appear animation to call.</summary>
    public void PlayAppearSound() => AudioLocator.GetAudio().PlaySound(SoundId.VikingCheer01);

    protected override void Enabled() => Content.LocalScale = Vector3.Zero;
}
