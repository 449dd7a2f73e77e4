namespace Marchwyn.UI;

/// <summary>A screen's or popup's panel that decides for itself what the Escape key does.</summary>
public interface IBackHandler
{
    void GoBack();
}
