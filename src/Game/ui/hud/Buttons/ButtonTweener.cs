namespace Marchwyn.UI;

public sealed class ButtonTweener : Component
{
    public IngameButtonType Type { get; set; }
}
