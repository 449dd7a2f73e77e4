namespace Marchwyn.ConquerObject;

/// <summary>Sent as a byte.</summary>
public enum ConquerState
{
    Open,
    Conquering,
    CoolDown,
}
