/*
 * Holds which in-game button this component belongs to.
 */
namespace Marchwyn.UI;

public sealed partial class ButtonTweener : Component
{
    public IngameButtonType Type { get; set; }
}
