namespace Marchwyn.Engine.Content;

/// <summary>Tells in plain words what a content file may write for a value of this type.</summary>
[AttributeUsage(AttributeTargets.Struct | AttributeTargets.Class | AttributeTargets.Enum)]
public sealed class ExpectedAttribute(string what) : Attribute
{
    public string What => what;
}
