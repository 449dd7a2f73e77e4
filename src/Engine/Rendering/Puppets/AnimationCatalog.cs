namespace Marchwyn.Engine.Rendering.Puppets;

using Marchwyn.Engine.Content;

/// <summary>The animation names that content allows for puppets, each with its fallback.</summary>
public sealed class AnimationCatalog
{
    private readonly Dictionary<string, string?> fallbacks = [];

    internal AnimationCatalog(string path)
    {
        foreach (var element in XmlFile.Load(path).Elements())
        {
            string name = PuppetXml.ReadText(element, "name");
            string? fallback = element.Attribute("fallback")?.Value;
            // a fallback is listed before its users, so no chain can be a cycle
            if (fallback is not null && !Contains(fallback))
                throw PuppetXml.Error(element, $"the fallback \"{fallback}\" must be listed before \"{name}\"");
            if (!fallbacks.TryAdd(name, fallback))
                throw PuppetXml.Error(element, $"\"{name}\" is listed twice");
        }
    }

    public IEnumerable<string> Names => fallbacks.Keys;

    public bool Contains(string name) => fallbacks.ContainsKey(name);

    public string FallbackOf(string name) =>
        fallbacks.GetValueOrDefault(name) ?? throw new ArgumentException($"there is no animation \"{name}\" for units");
}
