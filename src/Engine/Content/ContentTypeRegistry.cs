/*
 * Maps the short class names in content files to component, task and shared variable classes. The
 * constructor scans the engine's and the game's assemblies once and builds one index per base
 * class, so a name may occur in several indexes but not twice in one. Member tables are built when
 * first asked for and then kept.
 */
namespace Marchwyn.Engine.Content;

using System.Reflection;
using Marchwyn.Engine.BehaviourTrees;
using Marchwyn.Engine.Objects;

/// <summary>Resolves the class names in content files to components, behaviour tree tasks and variables.</summary>
internal sealed class ContentTypeRegistry
{
    private readonly Dictionary<string, Type> components;
    private readonly Dictionary<string, Type> tasks;
    private readonly Dictionary<string, Type> variables;
    private readonly Dictionary<Type, MemberTable> members = [];

    public ContentTypeRegistry(IEnumerable<Assembly> gameAssemblies)
    {
        // Distinct keeps the engine's classes from clashing with themselves when its assembly is
        // also among the game's.
        Type[] all =
        [
            .. gameAssemblies
                .Prepend(typeof(Component).Assembly)
                .Distinct()
                .SelectMany(assembly => assembly.GetTypes())
                .Where(static type => !type.IsAbstract && !type.IsGenericTypeDefinition),
        ];
        components = IndexByName(all, typeof(Component));
        tasks = IndexByName(all, typeof(TreeTask));
        variables = IndexByName(all, typeof(SharedVariable));
    }

    public IEnumerable<string> Names => components.Keys;

    public Type? Find(string name) => components.GetValueOrDefault(name);

    /// <summary>The engine's own tasks are named without their "Tree" prefix.</summary>
    public Type? FindTask(string name) => tasks.GetValueOrDefault(name) ?? tasks.GetValueOrDefault("Tree" + name);

    public Type? FindVariable(string name) => variables.GetValueOrDefault(name);

    public MemberTable GetMembers(Type type) =>
        members.TryGetValue(type, out var table) ? table : members[type] = new MemberTable(type);

    /// <summary>
    /// The key lacks the namespace, so two classes with the same name in different namespaces throw
    /// here. The base class isn't a subclass of itself and is left out.
    /// </summary>
    private static Dictionary<string, Type> IndexByName(Type[] all, Type baseType)
    {
        var found = new Dictionary<string, Type>();
        foreach (var type in all)
            if (type.IsSubclassOf(baseType) && !found.TryAdd(type.Name, type))
                throw new InvalidOperationException(
                    $"{type} and {found[type.Name]} have the same name in content: rename one"
                );
        return found;
    }
}
