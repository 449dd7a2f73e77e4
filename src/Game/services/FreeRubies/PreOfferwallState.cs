/*
 * Saved as numbers, so the values must stay; repeatable tasks return to Open instead of Done.
 */
namespace Marchwyn.Services;

public enum PreOfferwallState
{
    Open = 0,
    Pending = 1,
    Done = 2,
}
