namespace Marchwyn.Tests.Game.Menus;

using Marchwyn.Engine.Objects;
using Marchwyn.Engine.Runtime;
using Marchwyn.UI;
using Xunit;

/// <summary>The base of tests that press their way through the screens on which things are bought and won.</summary>
public abstract class RewardScreenFixture : IDisposable
{
    private protected readonly MenuWorld Menu = new();

    protected static FeedbackScreen Popup => UIFeedbackController.Instance.CurrentFeedbackScreen;

    public void Dispose()
    {
        Menu.Dispose();
        GC.SuppressFinalize(this);
    }

    /// <summary>The shown components of a type, in the order of the tree.</summary>
    protected static List<T> Shown<T>()
        where T : Component =>
        [.. World.Current.Scenes.All.SelectMany(static s => s.Roots).SelectMany(static o => o.GetAllInChildren<T>())];

    protected void Open(GameScreen screen)
    {
        MainUIController.Instance.OpenScreen(screen);
        Menu.Advance(2);
    }

    protected void Tap(Component owner, string? descendant = null, int times = 1)
    {
        var widget = descendant is null ? owner.Object : owner.Object.FindDescendant(descendant);
        Assert.NotNull(widget);
        MenuWorld.Tap(widget, () => Menu.Advance(), times);
    }
}
