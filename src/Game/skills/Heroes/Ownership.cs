/*
 * Tells owned heroes from open ones; Hero saves the numbers, so their order must stay.
 */
namespace Marchwyn.ActiveSkills;

public enum Ownership
{
    Open,
    Owning,
}
