namespace Marchwyn.Tests.Balance.Players;

using System.Numerics;
using Marchwyn.Engine.Cameras;
using Marchwyn.Engine.Data;
using Marchwyn.Engine.Runtime;
using Marchwyn.Engine.SceneManagement;
using Marchwyn.LiveMission;
using Marchwyn.SwarmLogic;
using Marchwyn.UI;

/// <summary>
/// A newcomer with mouse and keyboard. He clicks every few seconds: often just anywhere, otherwise to where he saw
/// something a moment ago. He rarely presses a skill's key, and not at its best moment.
/// </summary>
internal sealed class ClumsyPlayer(int seed) : IPlayer
{
    private const float AimlessShare = 0.35f;
    private const float ReactionSeconds = 0.8f;
    private const float MinPause = 1.2f,
        MaxPause = 3;
    private const float MinKeyPause = 10,
        MaxKeyPause = 25;

    /// <summary>The pauses are shorter while a mission is about the button.</summary>
    private const float MissionKeyFactor = 0.5f;

    private static readonly string[] Keys = ["w", "e", "r", "q"];

    private readonly RandomNumbers random = new(seed);
    private double nextLook,
        nextKey = Time.ExactNow + MinKeyPause;
    private Vector3? noticed;
    private string? heldKey;
    private Vector2? pressedAt;

    public void Play()
    {
        var input = World.Current.Input;
        if (pressedAt is { } point)
            input.ReleasePointer(point);
        if (heldKey is { } key)
            input.ReleaseKey(key);
        (pressedAt, heldKey) = (null, null);
        if (Time.ExactNow < nextLook)
            return;
        if (!SwarmGroupController.Instance.IsAlive())
            PressRespawn();
        else if (noticed is { } target)
            Click(target);
        else
            Look();
    }

    private void Look()
    {
        nextLook = Time.ExactNow + ReactionSeconds;
        noticed = random.Value < AimlessShare ? null : Surroundings.FindGoal(random);
        noticed ??= SwarmGroupController.Instance.GetGroupCenter() + RandomOffset(40);
        if (Time.ExactNow < nextKey || !Surroundings.IsEnemyInView)
            return;
        string[] keys = LiveMissionController.Instance.GetCurrentLiveMissionType() switch
        {
            LiveMissionType.MineMarathon => ["q"],
            LiveMissionType.ArrowFestival => ["w", "e"],
            _ => Keys,
        };
        nextKey = Time.ExactNow + random.Range(MinKeyPause, MaxKeyPause) * (keys == Keys ? 1 : MissionKeyFactor);
        World.Current.Input.PressKey(heldKey = keys[random.Range(0, keys.Length)]);
    }

    private void Click(Vector3 target)
    {
        nextLook = Time.ExactNow + random.Range(MinPause, MaxPause);
        noticed = null;
        var screen = World.Current.Input.ScreenSize;
        // the middle of the screen, where no widgets are
        var pixels = Vector2.Clamp(Camera.Main!.ToScreen(target), screen * 0.2f, screen * 0.8f); // a match has one
        World.Current.Input.PressPointer(pixels);
        pressedAt = pixels;
    }

    private void PressRespawn()
    {
        nextLook = Time.ExactNow + random.Range(MinPause, MaxPause);
        if (Scenes.Find<UIKilledBy>() is { RespawnButton: { IsInteractable: true, Object.IsActive: true } button })
            button.Press();
    }

    private Vector3 RandomOffset(float range) => new(random.Range(-range, range), 0, random.Range(-range, range));
}
