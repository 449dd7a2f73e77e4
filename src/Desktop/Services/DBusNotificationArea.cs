/*
 * Shows and closes desktop notifications over the session bus without holding up the caller. The
 * constructor, Show and CloseAll only append to a chain of tasks, in which each call starts when
 * the one before it has ended, so the connection is tried before anything is shown. The ids and
 * the markup flag are used only inside that chain and need no lock. A call that fails is logged
 * and the chain goes on; if connecting fails, later calls do nothing.
 */
namespace Marchwyn.Desktop.Services;

using Marchwyn.Engine.Runtime;
using Tmds.DBus.Protocol;

/// <summary>The notification service of a Linux desktop. It counts as available once it has answered.</summary>
internal sealed class DBusNotificationArea : INotificationArea, IDisposable
{
    private const string Service = "org.freedesktop.Notifications";
    private const string ObjectPath = "/org/freedesktop/Notifications";
    private const int DefaultExpiry = -1;

    /// <summary>
    /// Limits each wait by itself, so connecting, which waits twice, may take 10 s. Running out
    /// ends the waiting with an exception but doesn't recall the message.
    /// </summary>
    private static readonly TimeSpan CallTimeout = TimeSpan.FromSeconds(5);

    private readonly Lock gate = new();
    private readonly Queue<uint> shownIds = [];
    private DBusConnection? connection;
    private bool readsMarkup;
    private volatile bool isAvailable;

    /// <summary>The last call in the queue. They run one after the other, off the caller's thread.</summary>
    private Task lastCall = Task.CompletedTask;

    /// <param name="busAddress">Null where there is no session bus.</param>
    public DBusNotificationArea(string? busAddress)
    {
        if (!string.IsNullOrEmpty(busAddress))
            Enqueue(() => ConnectAsync(busAddress));
    }

    /// <summary>
    /// Null leaves the constructor nothing to connect to, and the area then stays unavailable.
    /// </summary>
    public static string? SessionAddress
    {
        get
        {
            try
            {
                return OperatingSystem.IsLinux() ? DBusAddress.Session : null;
            }
            catch (DllNotFoundException)
            {
                // outside a session it asks the X server, whose library may be missing
                return null;
            }
        }
    }

    public bool IsAvailable => isAvailable;

    public void Show(string title, string message) =>
        EnqueueOnBus(async bus =>
        {
            // Escaped only for a service that reads markup; another would show the player "&amp;"
            // in place of "&".
            var call = CreateNotify(bus, title, readsMarkup ? EscapeMarkup(message) : message);
            shownIds.Enqueue(
                await bus.CallMethodAsync(call, static (reply, _) => reply.GetBodyReader().ReadUInt32())
                    .WaitAsync(CallTimeout)
            );
        });

    public void CloseAll() =>
        EnqueueOnBus(async bus =>
        {
            // An id leaves the queue before its close is sent, so it is tried once. An error reply
            // moves on to the next id, while a timeout ends the loop and leaves the remaining ids
            // for the next CloseAll.
            while (shownIds.TryDequeue(out uint id))
            {
                try
                {
                    await bus.CallMethodAsync(CreateClose(bus, id)).WaitAsync(CallTimeout);
                }
                catch (DBusErrorReplyException)
                {
                    // it has expired, or the player has closed it
                }
            }
        });

    public void Dispose()
    {
        // Cleared before the connection goes, so that a queued call whose turn comes now is
        // skipped rather than sent over a disposed connection.
        isAvailable = false;
        connection?.Dispose();
    }

    /// <summary>
    /// The ampersand must come first: after the others, "&lt;" would become "&amp;lt;" and then
    /// "&amp;amp;lt;".
    /// </summary>
    private static string EscapeMarkup(string text) =>
        text.Replace("&", "&amp;").Replace("<", "&lt;").Replace(">", "&gt;");

    private static MessageBuffer CreateGetCapabilities(DBusConnection bus)
    {
        using var writer = bus.GetMessageWriter();
        writer.WriteMethodCallHeader(Service, ObjectPath, Service, "GetCapabilities");
        return writer.CreateMessage();
    }

    private static MessageBuffer CreateNotify(DBusConnection bus, string title, string body)
    {
        using var writer = bus.GetMessageWriter();
        // The signature fixes the order and types of the writes below: string, uint, three
        // strings, an array of strings, a dictionary and an int. Change one only together with the
        // other.
        writer.WriteMethodCallHeader(Service, ObjectPath, Service, "Notify", "susssasa{sv}i");
        writer.WriteString("Marchwyn");
        writer.WriteUInt32(0); // replaces no other notification
        writer.WriteString("applications-games"); // the icon, from the desktop's theme
        writer.WriteString(title);
        writer.WriteString(body);
        writer.WriteArray(Array.Empty<string>()); // actions
        writer.WriteDictionary(new Dictionary<string, VariantValue>()); // hints
        writer.WriteInt32(DefaultExpiry);
        return writer.CreateMessage();
    }

    private static MessageBuffer CreateClose(DBusConnection bus, uint id)
    {
        using var writer = bus.GetMessageWriter();
        writer.WriteMethodCallHeader(Service, ObjectPath, Service, "CloseNotification", "u");
        writer.WriteUInt32(id);
        return writer.CreateMessage();
    }

    /// <summary>
    /// Awaiting the previous call can't throw, because its exceptions were caught here too. The
    /// forced yield matters when that call has already ended: without it the new one would begin on
    /// the caller's thread, inside the lock of Enqueue.
    /// </summary>
    private static async Task RunAfterAsync(Task previous, Func<Task> call)
    {
        await previous.ConfigureAwait(ConfigureAwaitOptions.ForceYielding);
        try
        {
            await call();
        }
        // whatever the bus or the service does wrong, the game goes on without the notification
        catch (Exception exception)
        {
            Log.Info($"no desktop notification: {exception.Message}");
        }
    }

    private async Task ConnectAsync(string busAddress)
    {
        // Stored before connecting, so that Dispose also reaches a connection that is still being
        // made.
        var bus = connection = new DBusConnection(busAddress);
        await bus.ConnectAsync().AsTask().WaitAsync(CallTimeout);
        string[] capabilities = await bus.CallMethodAsync(
                CreateGetCapabilities(bus),
                static (reply, _) => reply.GetBodyReader().ReadArrayOfString()
            )
            .WaitAsync(CallTimeout);
        readsMarkup = capabilities.Contains("body-markup");
        isAvailable = true;
    }

    /// <summary>
    /// Availability is checked when the call's turn comes, not when it is queued, so a Show made
    /// while the connection is being set up still appears.
    /// </summary>
    private void EnqueueOnBus(Func<DBusConnection, Task> call) =>
        Enqueue(() => isAvailable && connection is { } bus ? call(bus) : Task.CompletedTask);

    /// <summary>
    /// Reading the last call and replacing it must be one step, or two threads could follow the
    /// same call and run side by side.
    /// </summary>
    private void Enqueue(Func<Task> call)
    {
        lock (gate)
            lastCall = RunAfterAsync(lastCall, call);
    }
}
