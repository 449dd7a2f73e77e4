namespace Marchwyn.Modes;

public sealed class ChestSlot
{
    public enum ChestSlotState
    {
        Empty,
        ReadyToOpen,
        IsOpening,
        Opened,
    }
}
