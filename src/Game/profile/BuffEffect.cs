/*
 * Declares an effect type whose nested enum has the single value None.
 */
namespace Marchwyn.Profile;

public sealed class BuffEffect
{
    public enum BuffEffectType
    {
        None,
    }
}
