namespace Marchwyn.Core;

using static Marchwyn.SwarmLogic.SwarmController;

/// <summary>What a tap means: it depends on what lies under the finger and on what the army is about to do.</summary>
public sealed partial class InputController
{
    private const float MarkHeight = 1;

    private static readonly Layer WholeSwarm = Layer.Named("WholeSwarm");
    private static readonly Layer Items = Layer.Named("Items");
    private static readonly Layer Obstacle = Layer.Named("Obstacle");
    private static readonly Layers Tappable = Layers.Of("WholeSwarm", "Ground", "Items", "Obstacle");

    private void HandleTap(Vector2 place)
    {
        if (Contacts.Pick(place, Tappable) is not { } hit)
            return;
        isDelayActive = true;
        DeleteEffects();
        var army = SwarmGroupController.Instance.OrNull();
        if (
            army?.GetCurrentSwarmState() == SwarmState.Teleport
            && (hit.Object.Layer == Obstacle || hit.Object.Layer == WholeSwarm)
        )
        {
            DebugController.Log("Tap is not allowed");
            isDelayActive = false;
            return;
        }
        if (army is not null)
            Order(army, hit);
        CallLater(nameof(DelayNextTap), TapPause);
    }

    private void Order(SwarmGroupController army, Hit hit)
    {
        switch (army.GetCurrentSwarmState())
        {
            case SwarmState.RangeAttack:
                if (army.UseActiveSkill(ActiveSkillType.RangeAttack, hit.Point))
                    break;
                army.SetCurrentSwarmState(SwarmState.Normal);
                CameraController.Instance.StopZoomOut();
                break;
            case SwarmState.HeroRangeAttack or SwarmState.Teleport:
                army.UseHeroSkill(hit.Point);
                break;
            default:
                Send(army, hit);
                break;
        }
    }

    private void Send(SwarmGroupController army, Hit hit)
    {
        bool isGathering = hit.Object.Layer == Items;
        if (hit.Object.Layer == WholeSwarm)
        {
            if (hit.Object.Get<WholeSwarmCollider>() is not { } swarm)
                return;
            isGathering = swarm.CurrentSwarmController is { } own && own.IsMine() && own.IsPlayerSwarm();
        }
        if (isGathering)
            army.MoveToSwarmCenter(hit.Point);
        else
            army.MoveToPoint(hit.Point);
        if ((isGathering ? TapCenterEffectFX : TapEffectFX).OrNull() is not { } mark)
            return;
        mark.Position = hit.Point + Vector3.UnitY * MarkHeight;
        mark.SetActive(true);
    }
}
