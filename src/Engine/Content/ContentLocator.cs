namespace Marchwyn.Engine.Content;

/// <summary>Finds a content folder: beside a published program, or further up for one built from its sources.</summary>
public static class ContentLocator
{
    /// <exception cref="ContentException">There is no such folder with scenes in it.</exception>
    public static string Find(string relativePath = "content")
    {
        for (var parent = new DirectoryInfo(AppContext.BaseDirectory); parent is not null; parent = parent.Parent)
        {
            string folder = Path.GetFullPath(Path.Combine(parent.FullName, relativePath));
            if (Directory.Exists(Path.Combine(folder, "scenes")))
                return folder;
        }
        throw new ContentException($"the folder '{relativePath}' is neither beside the program nor above it");
    }
}
