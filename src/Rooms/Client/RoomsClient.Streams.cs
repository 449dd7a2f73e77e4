namespace Marchwyn.Rooms.Client;

using Marchwyn.Rooms.Protocol;

public sealed partial class RoomsClient
{
    private readonly StreamBatch batch;
    private readonly NetworkStream incoming = new();

    // packets overtake each other: an older one must not undo a newer one
    private readonly Dictionary<int, int> streamTimes = [];
    private int nextStreams;

    private void SendStreams()
    {
        // news of a second player may be among the messages that wait for the level
        if ((Room.Players.Count < 2 && waiting.Count == 0) || IsOffline || clock.Local < nextStreams)
            return;
        nextStreams = clock.Local + (1000 / settings.StreamsPerSecond);
        batch.Start(clock.Now);
        if (!IsLoadingLevel)
            Guard((objects, batch), static one => one.objects.WriteStreams(one.batch));
        // An empty batch keeps the master role from being claimed while the level loads or has nothing to stream. All
        // clients send it: a new master may not have heard of its role yet. A master who orders no level may be replaced.
        batch.Finish(sendEmpty: Level.Length > 0);
    }

    private void ReadStreams(ref MessageReader reader)
    {
        var sender = FindSender(reader.UShort());
        int sentAt = reader.Int();
        while (reader.Left > 0)
        {
            int id = reader.Int();
            var values = reader.Take(reader.UShort());
            var content = new MessageReader(values);
            if (!content.AreValues() || !IsNews(id, sentAt))
                continue;
            incoming.StartReading(values);
            var info = new MessageInfo(sender, sentAt, sender == Room.Master, IsFromOwner: true);
            Guard((objects, id, incoming, info), static one => one.objects.ReadStream(one.id, one.incoming, one.info));
        }
    }

    private bool IsNews(int id, int sentAt)
    {
        if (!ObjectIds.IsScene(id) && !owners.ContainsKey(id))
            return false;
        if (streamTimes.TryGetValue(id, out int last) && unchecked(sentAt - last) <= 0)
            return false;
        streamTimes[id] = sentAt;
        return true;
    }
}
