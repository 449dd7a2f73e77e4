/*
 * Looks templates up in the content of World.Current on each call and keeps nothing itself; a name
 * without a template gives null from Find, and a ContentException from GetRequired and Create.
 */
namespace Marchwyn.Engine.Content;

using System.Numerics;
using Marchwyn.Engine.Objects;
using Marchwyn.Engine.Runtime;

/// <summary>Templates by name or path.</summary>
public static class Templates
{
    public static Template? Find(string name) => World.Current.Content.FindTemplate(name);

    public static Template GetRequired(string name) =>
        Find(name) ?? throw new ContentException($"content/templates/{name}.xml: there is no such template");

    public static SceneObject Create(
        string name,
        Vector3? position = null,
        Quaternion? rotation = null,
        SceneObject? parent = null
    ) => GetRequired(name).Create(position, rotation, parent);
}
