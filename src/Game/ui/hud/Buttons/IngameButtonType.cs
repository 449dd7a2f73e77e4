/*
 * Tells the in-game buttons apart; ButtonTweener subscribes its hint only for Split.
 */
namespace Marchwyn.UI;

public enum IngameButtonType
{
    Split,
    RangeAttack,
    Hero,
}
