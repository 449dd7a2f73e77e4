/*
 * Bundles rows of the sound table under a name; readers such as WriteSoundIds flatten the groups.
 */
namespace Marchwyn.Brackwell.Sound;

public sealed class SoundEffectGroup
{
    public string GroupName { get; set; }
    public List<SoundEffect> Sounds { get; set; } = [];
}
