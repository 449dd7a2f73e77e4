namespace Marchwyn.Playground;

using System.Numerics;
using Marchwyn.AI;
using Marchwyn.Core;
using Marchwyn.Engine.Data;
using Marchwyn.Engine.Objects;
using Marchwyn.Engine.Routines;
using Marchwyn.Network;
using Marchwyn.SwarmLogic;

/// <summary>Armies that hunt whoever is weaker and run from whoever is stronger, and the player's among them.</summary>
public sealed class Brawl : Component
{
    private const int FirstBotId = 900;
    private const float SecondsBetweenOrders = 0.6f;
    private const float Sight = 90;

    private readonly List<SwarmGroupController> others = [];

    public string Arena { get; set; }

    /// <summary>The player's soldiers.</summary>
    public int Soldiers { get; set; } = 30;

    /// <summary>Those of the others.</summary>
    public List<int> Others { get; set; } = [];

    /// <summary>How far the others begin from the player.</summary>
    public float Distance { get; set; } = 45;

    /// <summary>The player's army hunts by itself, too.</summary>
    public bool IsLed { get; set; }

    protected override void Started() => StartRoutine(Begin());

    private IEnumerator<Wait> Begin()
    {
        yield return StartRoutine(ShortCut.To(Arena));
        SwarmSpawnController.Instance.SpawnBots = false;

        others.Add(March.Muster(Multiplayer.Client.LocalPlayer.Actor, true, Soldiers, Vector2.Zero));
        for (int i = 0; i < Others.Count; i++)
        {
            var (sin, cos) = MathF.SinCos(MathF.Tau * i / Others.Count);
            others.Add(March.Muster(FirstBotId + i, false, Others[i], new Vector2(cos, sin) * Distance));
            others[^1].UpdateBotDifficulty(AiStrength.Easy);
        }
        InputController.Instance.AllowInput(true);
        while (true)
        {
            yield return Wait.Seconds(SecondsBetweenOrders);
            foreach (var army in others)
            {
                if (army.IsAlive() && (IsLed || !army.IsPlayerGroup()))
                    Hunt(army);
            }
        }
    }

    /// <summary>After the nearest who is weaker, away from whoever is strong and near, else anywhere.</summary>
    private void Hunt(SwarmGroupController army)
    {
        var place = army.GetGroupCenter();
        var (target, nearest) = (RandomNumbers.Shared.Value < 0.2f ? PlaceOnField() : (Vector3?)null, Sight);
        foreach (var other in others)
        {
            int advantage = army.GetGroupStrength() - other.GetGroupStrength();
            var way = other.GetGroupCenter() - place;
            float distance = way.Length() * (advantage < 0 ? 2 : 1);
            if (!other.IsAlive() || advantage == 0 || distance >= nearest)
                continue;
            (target, nearest) = (place + (advantage > 0 ? way : -way), distance);
        }
        if (target is { } point)
            army.MoveToPoint(point);
    }

    private static Vector3 PlaceOnField() =>
        new(RandomNumbers.Shared.Range(-60f, 60f), 0, RandomNumbers.Shared.Range(-60f, 60f));
}
