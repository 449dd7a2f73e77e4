namespace Marchwyn.Tests.Load;

using System.Net.Sockets;

/// <summary>
/// Drives a group of clients: polls all their sockets at once and updates each client every few milliseconds.
/// </summary>
internal sealed class LoadThread
{
    private const double UpdateInterval = 0.01;

    // polling thousands of sockets is slow, so packets collect between polls
    private const int ReceiveMilliseconds = 2;

    private readonly Dictionary<Socket, LoadClient> clients = [];
    private readonly List<Socket> readable = [];
    private readonly Thread thread;
    private volatile bool isDone;
    private volatile bool isResetRequested;

    public LoadThread(IEnumerable<int> rooms, LoadSettings settings)
    {
        foreach (int room in rooms)
        {
            for (int player = 0; player < settings.PlayersPerRoom; player++)
            {
                var client = new LoadClient(room, settings.MatchSeconds, Statistics);
                clients.Add(client.Socket, client);
            }
        }

        thread = new Thread(() => Run(settings.Port)) { Name = "load", IsBackground = true };
        thread.Start();
    }

    public LoadStatistics Statistics { get; } = new();

    public int ClientsInRooms => clients.Values.Count(client => client.IsInRoom);

    public string? Error => clients.Values.FirstOrDefault(client => client.Error != null)?.Error;

    public int ErrorCount => clients.Values.Count(client => client.Error != null);

    /// <summary>The thread clears its statistics at its next update.</summary>
    public void ResetStatistics() => isResetRequested = true;

    public void Stop()
    {
        isDone = true;
        thread.Join();
        foreach (var client in clients.Values)
            client.Stop();
    }

    private void Run(int port)
    {
        // clients connect a few at a time, as real players would
        var waiting = new Queue<LoadClient>(clients.Values);
        double nextUpdate = LoadStatistics.Now;
        while (!isDone)
        {
            Thread.Sleep(ReceiveMilliseconds);
            readable.Clear();
            readable.AddRange(clients.Keys);
            Socket.Select(readable, null, null, TimeSpan.Zero);
            foreach (var socket in readable)
                clients[socket].Receive();

            double now = LoadStatistics.Now;
            if (now < nextUpdate)
                continue;
            nextUpdate = now + UpdateInterval;
            for (int i = 0; i < 5 && waiting.TryDequeue(out var next); i++)
                next.Connect(port);
            foreach (var client in clients.Values)
                client.Update(now);
            if (isResetRequested)
            {
                isResetRequested = false;
                Statistics.Clear();
            }
        }
    }
}
