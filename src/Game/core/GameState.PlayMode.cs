namespace Marchwyn.Core;

using Marchwyn.Engine;

public sealed partial class GameState : Component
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
