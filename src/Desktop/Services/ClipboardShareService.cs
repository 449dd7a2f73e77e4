namespace Marchwyn.Desktop.Services;

using Marchwyn.Desktop.Window;
using Marchwyn.Services;

/// <summary>Shares a text by putting it on the clipboard, which takes no title and knows no apps.</summary>
internal sealed class ClipboardShareService : IShareService
{
    public bool IsAvailable => true;

    public bool Share(string title, string text, string targetApp) => NativeWindow.TrySetClipboard(text);
}
