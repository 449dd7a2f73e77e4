namespace Marchwyn.Engine;

/// <summary>All shapes on the ground plane, their contacts and the questions about them.</summary>
public sealed class ContactSpace
{
    internal void Run()
    {
    }
}
