/*
 * Names the kinds of target; visibility, scale and border width depend on them.
 */
namespace Marchwyn.UI;

using Marchwyn.Engine.Objects;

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
