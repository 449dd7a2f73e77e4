namespace Marchwyn.Server;

internal static class ContentFiles
{
    /// <summary>The content folder is next to the program, or further up when it runs from its build folder.</summary>
    public static string Find(string relativePath)
    {
        for (var folder = new DirectoryInfo(AppContext.BaseDirectory); folder != null; folder = folder.Parent)
        {
            string path = Path.Combine(folder.FullName, "content", relativePath);
            if (File.Exists(path))
                return path;
        }
        throw new ServerStartupException($"content/{relativePath} is missing");
    }
}
