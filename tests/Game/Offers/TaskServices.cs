namespace Marchwyn.Tests.Game.Offers;

using Marchwyn.Services;

/// <summary>Gives the running game a page and a share host, and notes what is opened and shared.</summary>
internal sealed class TaskServices : IShareService
{
    public TaskServices()
    {
        ServiceSettings.Current = new() { PageUrl = "https://page.test/", ShareHost = "play.test" };
        WebLinks.Browser = address => Sent.Add(address.ToString());
        ShareController.Service = this;
    }

    public List<string> Sent { get; } = [];
    public bool IsAvailable => true;
    public string TargetApp { get; private set; } = "";
    public bool Fails { get; set; }

    public bool Share(string title, string text, string targetApp)
    {
        Sent.Add(text);
        TargetApp = targetApp;
        return !Fails;
    }
}
