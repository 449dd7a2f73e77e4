namespace Marchwyn.Rooms.Client;

using Marchwyn.Rooms.Protocol;

public sealed partial class RoomsClient
{
    private readonly StreamBatch batch;
    private readonly NetworkStream incomingStream = new();

    // streams can arrive out of order: an older one must not overwrite a newer one
    private readonly Dictionary<int, int> lastStreamTimes = [];
    private int nextStreamTime;

    private void SendStreams()
    {
        // a second player's arrival may be among the deferred messages
        if ((Room.Players.Count < 2 && deferredMessages.Count == 0) || IsOffline || clock.Local < nextStreamTime)
            return;
        nextStreamTime = clock.Local + (1000 / settings.StreamsPerSecond);
        batch.Start(clock.Now);
        if (!IsLoadingLevel)
            InvokeSafely((objects, batch), static state => state.objects.WriteStreams(state.batch));
        // An empty batch keeps the master role from being claimed while the level loads or has nothing to stream. All
        // clients send it: a new master may not have heard of its role yet. A master who orders no level may be
        // replaced.
        batch.Finish(sendEmpty: Level.Length > 0);
    }

    private void ReadStreams(ref MessageReader reader)
    {
        var sender = FindSender(reader.UShort());
        int sentAt = reader.Int();
        while (reader.Remaining > 0)
        {
            int id = reader.Int();
            var values = reader.Take(reader.UShort());
            var content = new MessageReader(values);
            if (!content.IsValueList() || !AcceptStream(id, sentAt))
                continue;
            incomingStream.StartReading(values);
            var info = new MessageInfo(sender, sentAt, sender == Room.Master, IsFromOwner: true);
            InvokeSafely(
                (objects, id, incomingStream, info),
                static state => state.objects.ReadStream(state.id, state.incomingStream, state.info)
            );
        }
    }

    private bool AcceptStream(int id, int sentAt)
    {
        if (!ObjectIds.IsScene(id) && !owners.ContainsKey(id))
            return false;
        if (lastStreamTimes.TryGetValue(id, out int last) && unchecked(sentAt - last) <= 0)
            return false;
        lastStreamTimes[id] = sentAt;
        return true;
    }
}
