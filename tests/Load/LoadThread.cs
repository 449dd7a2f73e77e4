namespace Marchwyn.Tests.Load;

using System.Net.Sockets;

/// <summary>Drives some of the clients: waits for all their sockets at once and moves each of them on every few milliseconds.</summary>
internal sealed class LoadThread
{
    private const double UpdateInterval = 0.01;

    // asking thousands of sockets costs a while, so several packets wait for each question
    private const int ReceiveMilliseconds = 2;

    private readonly Dictionary<Socket, LoadClient> clients = [];
    private readonly List<Socket> readable = [];
    private readonly Thread thread;
    private volatile bool isDone;
    private volatile bool isFresh;

    public LoadThread(IEnumerable<int> rooms, LoadSettings settings)
    {
        foreach (int room in rooms)
        {
            for (int player = 0; player < settings.PlayersPerRoom; player++)
            {
                var client = new LoadClient(room, settings.MatchSeconds, Tally);
                clients.Add(client.Socket, client);
            }
        }

        thread = new Thread(() => Run(settings.Port)) { Name = "load", IsBackground = true };
        thread.Start();
    }

    public Tally Tally { get; } = new();

    public int InRoom => clients.Values.Count(client => client.IsInRoom);

    public string? Trouble => clients.Values.FirstOrDefault(client => client.Trouble != null)?.Trouble;

    /// <summary>The count begins now.</summary>
    public void StartCounting() => isFresh = true;

    public void Stop()
    {
        isDone = true;
        thread.Join();
        foreach (var client in clients.Values)
            client.Stop();
    }

    private void Run(int port)
    {
        // not all at once: a server that comes up sees its players arrive over some seconds too
        var waiting = new Queue<LoadClient>(clients.Values);
        double nextUpdate = Tally.Now;
        while (!isDone)
        {
            Thread.Sleep(ReceiveMilliseconds);
            readable.Clear();
            readable.AddRange(clients.Keys);
            Socket.Select(readable, null, null, TimeSpan.Zero);
            foreach (var socket in readable)
                clients[socket].Receive();

            double now = Tally.Now;
            if (now < nextUpdate)
                continue;
            nextUpdate = now + UpdateInterval;
            for (int i = 0; i < 5 && waiting.TryDequeue(out var next); i++)
                next.Connect(port);
            foreach (var client in clients.Values)
                client.Update(now);
            if (isFresh)
            {
                isFresh = false;
                Tally.Clear();
            }
        }
    }
}
