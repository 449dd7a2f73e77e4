namespace Marchwyn.Engine.Content;

/// <summary>
/// Marks a class whose values are files in this folder below the content. Content asks for one by its name, and
/// all who do share the same object.
/// </summary>
[AttributeUsage(AttributeTargets.Class)]
public sealed class ContentFolderAttribute(string folder) : Attribute
{
    public string Folder => folder;
}
