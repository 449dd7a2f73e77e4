/*
 * Lists the play modes; Battle, being 0, is CurrentPlayMode's initial value.
 */
namespace Marchwyn.Core;

public sealed partial class GameState
{
    public enum PlayMode
    {
        Battle,
        Training,
        BossFight,
        Tutorial,
        Endless,
    }
}
