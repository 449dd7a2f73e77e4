namespace Marchwyn.Engine.BehaviourTrees;

using System.Reflection;
using System.Xml.Linq;
using Marchwyn.Engine.Content;

/// <summary>
/// Builds a tree's tasks from its layout file. An element names a task class; the engine's own omit the "Tree" prefix.
/// "@variable" binds a slot; an unmentioned slot is bound to the variable with the same name and type, if any.
/// "Include" inserts the tasks of another file; variables declared in both are shared.
/// </summary>
internal sealed class TreeReader(ContentLibrary library, DefinitionReader file, BehaviourTree tree)
{
    private readonly ContentTypeRegistry types = library.Types;

    public TreeTask Read(XElement root)
    {
        var variables = root.Element("variables");
        foreach (var element in variables?.Elements() ?? [])
            if (
                ReadVariable(element) is var variable
                && tree.FindVariable(variable.Name)?.GetType() != variable.GetType()
            )
                tree.Add(variable);
        if (
            root.Name.LocalName != "tree"
            || root.Elements().Where(element => element != variables).ToList() is not [var only]
        )
            throw file.Error(root, "a <tree> with its <variables> and one task was expected");
        return ReadTask(only);
    }

    private SharedVariable ReadVariable(XElement element)
    {
        var type =
            types.FindVariable(element.Name.LocalName)
            ?? throw file.Error(element, $"there is no kind of variable '{element.Name.LocalName}'");
        // variables have a constructor without parameters
        var variable = (SharedVariable)Activator.CreateInstance(type)!;
        variable.Name = (string?)element.Attribute("name") ?? throw file.Error(element, "a variable needs a name");
        if (element.Attribute("value") is { } value)
            SetValue(variable, value);
        return variable;
    }

    private TreeTask ReadTask(XElement element)
    {
        string name = element.Name.LocalName;
        if (name == "Include")
            return library.BuildTree(
                tree,
                (string?)element.Attribute("tree") ?? throw file.Error(element, "Include needs 'tree'")
            );
        var type = types.FindTask(name) ?? throw file.Error(element, $"there is no task '{name}'");
        var task = (TreeTask)Activator.CreateInstance(type)!; // tasks have a constructor without parameters
        task.Tree = tree;
        var members = types.GetMembers(type);
        foreach (var attribute in element.Attributes())
            Set(task, type, members, attribute);
        BindByName(task, type, element);
        foreach (string required in members.Required)
            if (
                element
                    .Attributes()
                    .All(attribute => !attribute.Name.LocalName.Equals(required, StringComparison.OrdinalIgnoreCase))
            )
                throw file.Error(element, $"{name} needs '{required}'");
        foreach (var child in element.Elements())
            if (task is TreeComposite group)
                group.Children.Add(ReadTask(child));
            else
                throw file.Error(child, $"{name} can't have child tasks");
        return task;
    }

    private void Set(TreeTask task, Type type, MemberTable members, XAttribute attribute)
    {
        string name = attribute.Name.LocalName;
        var member =
            members.Find(name)
            ?? throw file.Error(
                attribute,
                $"{type.Name} has no '{name}', expected one of {string.Join(", ", members.Names)}"
            );
        if (!typeof(SharedVariable).IsAssignableFrom(member.Type))
        {
            if (!ContentValues.TryRead(member.Type, attribute.Value, out object? value, out string expected))
                throw file.Error(attribute, $"{name} is \"{attribute.Value}\", expected {expected}");
            member.Set(task, value);
        }
        else if (attribute.Value.StartsWith('@'))
            member.Set(task, FindVariable(attribute, member.Type));
        else if (type.GetProperty(member.Name)?.GetValue(task) is SharedVariable literal)
            SetValue(literal, attribute);
        else
            throw file.Error(attribute, $"{name} is \"{attribute.Value}\", expected @variable");
    }

    private SharedVariable FindVariable(XAttribute attribute, Type type)
    {
        var variable = tree.FindVariable(attribute.Value[1..]);
        if (variable is null || !type.IsInstanceOfType(variable))
            throw file.Error(attribute, $"{attribute.Value} is not a {type.Name} of this tree");
        return variable;
    }

    private void BindByName(TreeTask task, Type type, XElement element)
    {
        foreach (var property in type.GetProperties(BindingFlags.Instance | BindingFlags.Public))
            if (
                typeof(SharedVariable).IsAssignableFrom(property.PropertyType)
                && property.CanWrite
                && element
                    .Attributes()
                    .All(attribute =>
                        !attribute.Name.LocalName.Equals(property.Name, StringComparison.OrdinalIgnoreCase)
                    )
                && tree.FindVariable(property.Name) is { } variable
                && property.PropertyType.IsInstanceOfType(variable)
            )
                property.SetValue(task, variable);
    }

    private void SetValue(SharedVariable variable, XAttribute value)
    {
        if (!ContentValues.TryRead(variable.ValueType, value.Value, out object? parsed, out string expected))
            throw file.Error(value, $"{value.Name.LocalName} is \"{value.Value}\", expected {expected}");
        variable.Boxed = parsed;
    }
}
