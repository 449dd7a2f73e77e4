/*
 * Saved as numbers by ChestSlot, so existing members must keep their order.
 */
namespace Marchwyn.Modes;

public sealed partial class ChestSlot
{
    public enum ChestSlotState
    {
        Empty,
        ReadyToOpen,
        IsOpening,
        Opened,
    }
}
