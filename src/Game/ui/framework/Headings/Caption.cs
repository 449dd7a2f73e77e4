namespace Marchwyn.UI;

/// <summary>A heading that is told what to say.</summary>
public sealed class Caption : Component
{
    public Text TextCaption { get; set; }

    public void InitCaption(string titleKey) => TextCaption.Value = Helpers.GetLocalizedString(titleKey);
}
