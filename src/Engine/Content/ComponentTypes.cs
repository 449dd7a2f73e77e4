/*
 * Indexes the concrete, non-generic component classes of the engine and the game by their short
 * class name, and builds the member table of a class when it is first requested. The constructor
 * fills the name index, and lookups after that only read it.
 */
namespace Marchwyn.Engine;

using System.Reflection;

/// <summary>Finds component classes by the name that content files give.</summary>
internal sealed class ComponentTypes
{
    private readonly Dictionary<string, Type> byName = [];
    private readonly Dictionary<Type, MemberTable> members = [];

    public ComponentTypes(IEnumerable<Assembly> gameAssemblies)
    {
        // Distinct matters when the engine's assembly is also passed in: its classes would
        // otherwise clash with themselves.
        foreach (var assembly in gameAssemblies.Prepend(typeof(Component).Assembly).Distinct())
            foreach (var type in assembly.GetTypes())
                if (type.IsSubclassOf(typeof(Component)) && !type.IsAbstract && !type.IsGenericTypeDefinition)
                    if (!byName.TryAdd(type.Name, type))
                        throw new InvalidOperationException($"content can't tell {type} from {byName[type.Name]}: rename one");
    }

    public Type? Find(string name) => byName.GetValueOrDefault(name);

    public MemberTable MembersOf(Type type) =>
        members.TryGetValue(type, out var table) ? table : members[type] = new MemberTable(type);
}
