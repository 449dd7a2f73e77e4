namespace Marchwyn.Rooms.Rules;

/// <summary>What late joiners get, in order: the creations and buffered calls that still count.</summary>
internal sealed class RoomHistory(RoomLimits limits)
{
    /// <summary>One player fills at most this part of it, so that a flood leaves place for the others.</summary>
    private const int ShareOfOne = 4;

    private readonly List<KeptMessage> messages = [];

    public IReadOnlyList<KeptMessage> Messages => messages;

    /// <summary>False when the limits are reached.</summary>
    public bool TryKeep(int sender, int objectId, bool isCall, ReadOnlySpan<byte> message)
    {
        int most = isCall ? limits.BufferedCalls : limits.Objects;
        int count = 0,
            countOfOne = 0;
        int bytes = message.Length,
            bytesOfOne = message.Length;
        foreach (var kept in messages)
        {
            int counted = kept.IsCall == isCall ? 1 : 0;
            count += counted;
            bytes += kept.Message.Length;
            if (kept.Sender != sender)
                continue;
            countOfOne += counted;
            bytesOfOne += kept.Message.Length;
        }
        if (
            count >= most
            || countOfOne >= most / ShareOfOne
            || bytes > limits.BufferedBytes
            || bytesOfOne > limits.BufferedBytes / ShareOfOne
        )
            return false;
        messages.Add(new KeptMessage(sender, objectId, isCall, message.ToArray()));
        return true;
    }

    public void Forget(Predicate<KeptMessage> match) => messages.RemoveAll(match);
}
