/*
 * Turns XML files from up to two content folders into templates, scene definitions, records and
 * behaviour tree tasks. A name is resolved to a path relative to those folders, Read loads and
 * checks the XML, and a DefinitionReader or another reader converts it. Reading can re-enter the
 * library, since a template may contain other templates and a value may name a template or a
 * record. Templates, scenes and records are kept after the first read, while trees are built anew
 * on each request.
 */
namespace Marchwyn.Engine.Content;

using System.Reflection;
using System.Xml;
using System.Xml.Linq;
using Marchwyn.Engine.BehaviourTrees;
using Marchwyn.Engine.Objects;
using Marchwyn.Engine.Runtime;
using Marchwyn.Engine.SceneManagement;

/// <summary>Finds scenes and templates by name and reads them; each file is read once.</summary>
public sealed class ContentLibrary
{
    /// <summary>
    /// In order of precedence: the first folder that has a file wins, so a file in the main folder
    /// hides one with the same path in the extra folder. A folder that isn't set is left out.
    /// </summary>
    private readonly string[] folders;
    private readonly ContentTypeRegistry types;
    /// <summary>
    /// Holds a template under its relative file path and, once loaded, also under the names it was
    /// requested by. The path entry exists while the file is still being read.
    /// </summary>
    private readonly Dictionary<string, Template> templates = [];
    private readonly Dictionary<string, IReadOnlyList<ObjectDefinition>> scenes = [];
    private readonly Dictionary<(Type, string), object> records = [];
    private Dictionary<string, string>? templateFiles;

    internal ContentLibrary(WorldSettings settings)
    {
        folders = [.. new[] { settings.ContentFolder, settings.ExtraContentFolder }.OfType<string>()];
        types = new ContentTypeRegistry(settings.GameAssemblies);
        // The parser looks up the current world on each call, because the table it goes into is
        // static and not tied to this library.
        ContentValues.Register(
            typeof(Template),
            static text => World.Current.Content.FindReferenced(text),
            "the name of a template"
        );
        var layers = HasFile("layers.xml") ? Read("layers.xml").Elements("layer") : [];
        // A layer without a name becomes an empty text, so the layers after it keep their position
        // in the list.
        Layer.Declare([.. layers.Select(static layer => (string?)layer.Attribute("name") ?? "")]);
    }

    internal ContentTypeRegistry Types => types;

    /// <summary>The names of all scenes and arenas.</summary>
    public IEnumerable<string> SceneNames =>
        Files("scenes").Concat(Files("arenas")).Where(HasSceneRoot).Select(GetName);
    public IEnumerable<string> TemplateNames => TemplateFiles.Keys;

    /// <summary>The templates that components refer to, since they create them during play.</summary>
    internal HashSet<Template> ReferencedTemplates { get; } = [];

    /// <summary>
    /// Listed on first use and then kept, so files added later aren't found.
    /// </summary>
    private Dictionary<string, string> TemplateFiles => templateFiles ??= FindTemplateFiles();

    /// <summary>
    /// Reads every scene, template and tree once, so that errors show at startup and not during play.
    /// </summary>
    public void ValidateAll()
    {
        // A template in a subfolder comes up twice, by short name and by path; the second request
        // finds the entry under its file.
        foreach (string name in TemplateNames)
            FindTemplate(name);
        foreach (string name in SceneNames)
            CreateSceneBuilder(name);
        foreach (string file in Files("trees"))
            BuildTree(new BehaviourTree(), GetName(file));
    }

    /// <summary>A template by its file's name, or by its path below the templates' folder.</summary>
    public Template? FindTemplate(string name)
    {
        if (templates.TryGetValue(name, out var cached))
            return cached;
        if (!TemplateFiles.TryGetValue(name, out string? file))
            return null;
        // The entry found here may be a template whose reading is under way further up the call
        // stack. It is returned unloaded, and that is how DefinitionReader notices a template
        // inside itself.
        if (!templates.TryGetValue(file, out var template))
            template = ReadTemplate(file);
        // don't cache a template that is still being read: it may turn out to be invalid
        return template.IsLoaded ? templates[name] = template : template;
    }

    /// <summary>
    /// Unlike a template copied into an object, a referenced one may still be loading, as IsLoaded
    /// isn't checked here. So a component can refer to the very template that contains it.
    /// </summary>
    private Template? FindReferenced(string name)
    {
        var template = FindTemplate(name);
        if (template is not null)
            ReferencedTemplates.Add(template);
        return template;
    }

    private Template ReadTemplate(string file)
    {
        var root = Read(file);
        // Stored before its definition is read, so that a nested request for the same file meets
        // this instance and doesn't start reading it again without end.
        var template = templates[file] = new Template(GetName(file));
        try
        {
            template.Definition = new DefinitionReader(this, file).ReadTemplate(root);
            return template;
        }
        finally
        {
            // After a failed read the entry must go, or later requests would take it for a
            // template that is still being read.
            if (!template.IsLoaded)
                templates.Remove(file);
        }
    }

    /// <summary>Loads a record from its own file and caches it; null if there is no such file.</summary>
    public object? FindRecord(Type type, string name)
    {
        if (records.TryGetValue((type, name), out object? cached))
            return cached;
        string file = $"{type.GetCustomAttribute<ContentFolderAttribute>()?.Folder}/{name}.xml";
        // A missing file isn't cached, so it is looked for again at the next request.
        if (!HasFile(file))
            return null;
        return records[(type, name)] = new MemberReader(types).ReadFile(
            new DefinitionReader(this, file),
            type,
            Read(file)
        );
    }

    [PublicAPI]
    public T? FindRecord<T>(string name)
        where T : class => (T?)FindRecord(typeof(T), name);

    /// <summary>Creates the tasks of a layout for one tree.</summary>
    internal TreeTask BuildTree(BehaviourTree tree, string layout)
    {
        string file = $"trees/{layout}.xml";
        if (!HasFile(file))
            throw new ContentException($"content/{file}: there is no such tree");
        // Nothing is cached here: the file is read again on each call, because the tasks are
        // created for the one tree that is passed in.
        return new TreeReader(this, new DefinitionReader(this, file), tree).Read(Read(file));
    }

    public bool HasScene(string name) => FindScene(name) is not null;

    /// <summary>Whether this is exactly the name of an arena. Safe for untrusted input.</summary>
    public bool HasArena(string name) =>
        Path.GetFileName(name) == name && FindScene(name)?.StartsWith("arenas/", StringComparison.Ordinal) == true;

    internal SceneBuilder CreateSceneBuilder(string name)
    {
        string file =
            FindScene(name) ?? throw new ContentException($"content/scenes/{name}.xml: there is no such scene");
        if (!scenes.TryGetValue(file, out var definitions))
            scenes[file] = definitions = new DefinitionReader(this, file).ReadScene(Read(file));
        return new SceneBuilder(definitions);
    }

    /// <summary>
    /// Looks in scenes before arenas, so a scene hides an arena of the same name, and HasArena is
    /// then false for it.
    /// </summary>
    private string? FindScene(string name)
    {
        foreach (string subfolder in (string[])["scenes", "arenas"])
        {
            string file = $"{subfolder}/{name}.xml";
            if (HasFile(file))
                return file;
        }
        return null;
    }

    private XElement Read(string file)
    {
        var root = Read(file, static reader => XDocument.Load(reader, LoadOptions.SetLineInfo).Root!); // a document that loads has a root
        // The XML reader drops the blanks between elements, so a text node found here is real
        // text. It is accepted only in an element that has neither attributes nor child elements.
        foreach (var text in root.DescendantNodes().OfType<XText>())
            if (text.Parent is { HasAttributes: true } or { HasElements: true })
                throw ContentException.At(
                    $"content/{file}",
                    text,
                    $"\"{text.Value.Trim()}\" is stray text, expected an element"
                );
        return root;
    }

    /// <summary>
    /// The file must exist, since First throws if no folder has it; callers check that or take the
    /// path from a listing. The result must not need the XML reader any more, because it is closed
    /// on return.
    /// </summary>
    private T Read<T>(string file, Func<XmlReader, T> read)
    {
        try
        {
            using var reader = XmlReader.Create(
                PathsOf(file).First(File.Exists),
                new XmlReaderSettings { IgnoreWhitespace = true }
            );
            return read(reader);
        }
        catch (XmlException exception)
        {
            throw new ContentException($"content/{file}:{exception.LineNumber}: {exception.Message}");
        }
    }

    private Dictionary<string, string> FindTemplateFiles()
    {
        var found = new Dictionary<string, string>();
        // effects are templates too, in their own folder
        foreach (string file in Files("templates").Concat(Files("effects")))
        {
            // For templates/units/wolf.xml the path is units/wolf and the short name is wolf, and
            // both become keys. A file present in both content folders comes up twice but is no
            // clash, as the other entry is then the same relative path.
            string path = Path.ChangeExtension(file[(file.IndexOf('/') + 1)..], null);
            if (found.TryGetValue(GetName(file), out string? other) && other != file)
                throw new ContentException($"content/{file}: content/{other} has the same name, expected a unique one");
            found[path] = found[GetName(file)] = file;
        }
        return found;
    }

    /// <summary>
    /// Reads no further than the root element, which is enough to leave out other XML files.
    /// SceneNames is lazy, so this opens the files again each time it is enumerated.
    /// </summary>
    private bool HasSceneRoot(string file) =>
        Read(
            file,
            static reader => reader.MoveToContent() == XmlNodeType.Element && reader.LocalName is ("scene" or "arena")
        );

    private static string GetName(string file) => Path.GetFileNameWithoutExtension(file);

    private bool HasFile(string file) => PathsOf(file).Any(File.Exists);

    private IEnumerable<string> PathsOf(string file) => folders.Select(folder => Path.Combine(folder, file));

    /// <summary>
    /// Paths are relative to their content folder and use forward slashes. The ordinal sort makes
    /// the order independent of the file system. A file present in both folders is listed twice.
    /// </summary>
    private IEnumerable<string> Files(string subfolder) =>
        folders
            .Where(folder => Directory.Exists(Path.Combine(folder, subfolder)))
            .SelectMany(folder =>
                Directory
                    .EnumerateFiles(Path.Combine(folder, subfolder), "*.xml", SearchOption.AllDirectories)
                    .Select(file => Path.GetRelativePath(folder, file).Replace('\\', '/'))
            )
            .Order(StringComparer.Ordinal);
}
