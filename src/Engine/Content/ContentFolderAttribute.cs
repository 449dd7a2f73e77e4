namespace Marchwyn.Engine.Content;

/// <summary>
/// Marks a class whose instances are files in this content subfolder. Content references them by name, and all
/// references share one instance.
/// </summary>
[AttributeUsage(AttributeTargets.Class)]
public sealed class ContentFolderAttribute(string folder) : Attribute
{
    public string Folder => folder;
}
