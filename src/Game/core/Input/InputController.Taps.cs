/*
 * Carries out a tap that Frame has accepted. HandleTap finds the tapped object, clears the old
 * markers and starts the tap delay; IssueOrder then uses a skill or falls through to
 * IssueMoveOrder, depending on the army's state. IssueMoveOrder chooses between gathering and
 * moving and shows the matching marker.
 */
namespace Marchwyn.Core;

using static Marchwyn.SwarmLogic.SwarmController;

/// <summary>Maps a tap to an order, by the tapped object and the army's state.</summary>
public sealed partial class InputController
{
    private const float MarkerHeight = 1;

    private static readonly Layer WholeSwarm = Layer.Named("WholeSwarm");
    private static readonly Layer Items = Layer.Named("Items");
    private static readonly Layers Tappable = Layers.Of("WholeSwarm", "Ground", "Items", "Obstacle");

    private void HandleTap(Vector2 screenPosition)
    {
        // A tap that hits none of these layers starts no delay and leaves the current marker
        // visible.
        if (Contacts.Pick(screenPosition, Tappable) is not { } hit)
            return;
        // Frame drops further taps until DelayNextTap clears this, even if no living army takes
        // the order.
        isDelayActive = true;
        DeleteEffects();
        if (SwarmGroupController.Instance.OrNull() is { } army && army.IsAlive())
            IssueOrder(army, hit);
        CallLater(nameof(DelayNextTap), TapDelaySeconds);
    }

    private void IssueOrder(SwarmGroupController army, RayHit hit)
    {
        switch (army.GetCurrentSwarmState())
        {
            case SwarmState.RangeAttack:
                // If the skill is refused, the army leaves the aiming state and the zoom-out
                // stops. The tap is used up and does not become a move order.
                if (army.UseActiveSkill(ActiveSkillType.RangeAttack, hit.Point))
                    break;
                army.SetCurrentSwarmState(SwarmState.Normal);
                CameraController.Instance.StopZoomOut();
                break;
            case SwarmState.HeroRangeAttack or SwarmState.Teleport:
                army.UseHeroSkill(hit.Point);
                break;
            default:
                IssueMoveOrder(army, hit);
                break;
        }
    }

    private void IssueMoveOrder(SwarmGroupController army, RayHit hit)
    {
        bool isGathering = hit.Object.Layer == Items;
        if (hit.Object.Layer == WholeSwarm)
        {
            if (hit.Object.Get<WholeSwarmCollider>() is not { } swarm)
                return;
            // Only the local player's own swarm makes the army gather; a tap on another swarm is a
            // move to that point.
            isGathering = swarm.CurrentSwarmController is { } own && own.IsMine() && own.IsPlayerSwarm();
        }
        if (isGathering)
            army.MoveToSwarmCenter(hit.Point);
        else
            army.MoveToPoint(hit.Point);
        // The order has already been given, so a missing marker costs only the visual effect.
        if ((isGathering ? TapCenterEffectFX : TapEffectFX).OrNull() is not { } marker)
            return;
        marker.Position = hit.Point + Vector3.UnitY * MarkerHeight;
        marker.SetActive(true);
    }
}
