namespace Marchwyn.Engine.Content;

/// <summary>Describes the valid format of this type in content files, for error messages.</summary>
[AttributeUsage(AttributeTargets.Struct | AttributeTargets.Class | AttributeTargets.Enum)]
public sealed class ExpectedAttribute(string description) : Attribute
{
    public string Description => description;
}
