namespace Marchwyn.UI;

/// <summary>The number of soldiers, in debug builds.</summary>
public sealed class SwarmCounterText : Component
{
    public void SetCounterText(int count)
    {
        if (Get<Text>() is { } label)
            label.Value = DebugController.Verbose && count != -1 ? $"{count}" : "";
    }
}
