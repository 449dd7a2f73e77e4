/*
 * Tells the kinds of indicator apart; Army, being first, is the default value.
 */
namespace Marchwyn.UI;

using Marchwyn.Engine;

public sealed partial class SwarmIndicatorController : Component
{
    public enum IndicatorType
    {
        Army,
        RuneStone,
        Treasure,
        LiveMissionMercenaryCamp,
        EmojiReaction,
    }
}
