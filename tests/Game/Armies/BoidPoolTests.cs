/*
 * Checks that a boid coming back from the pool keeps nothing of its former life. Visit walks the
 * fields of a boid and its helpers by reflection; with Change it spoils them, with Describe it
 * lists them as text. One dead soldier is spoiled and deactivated again, and must then read the
 * same as a comrade who was left alone.
 */
namespace Marchwyn.Tests.Game.Armies;

using System.Numerics;
using System.Reflection;
using Marchwyn.Engine.Objects;
using Marchwyn.Engine.Rendering;
using Marchwyn.SwarmLogic;
using Xunit;

public sealed class BoidPoolTests
{
    /// <summary>Its number and kind, what content sets, and the dress, which it changes with its army.</summary>
    private static readonly string[] LastingFields =
    [
        "<Id>",
        "<CurrentBoidType>",
        "<Puppet>",
        "<PausesWhenIdle>",
        "<IdlePauseRange>",
        "isOwn",
    ];

    /// <summary>A new field that <see cref="Boid"/> or a helper forgets to reset makes this fail.</summary>
    [Fact]
    public void A_soldier_comes_from_the_pool_without_a_trace_of_his_last_life()
    {
        // Both soldiers are taken before the swarm dies, as they are needed after it has lost
        // them.
        using var arena = new TestArena();
        var swarm = arena.SpawnBotArmy(10, Vector2.Zero).GetSwarms()[0];
        var (veteran, recruit) = (swarm.GetBoids()[0], swarm.GetBoids()[1]);
        swarm.KillAllBoids();
        arena.Advance(3);

        Visit(veteran, "", static (_, value) => Change(value));
        veteran.SetParentSwarm(swarm);
        // Visit does not enter other components or the scene object, so colour, mirroring and
        // scale are spoiled by hand here and added by hand in Describe.
        veteran.BoidSpriteRenderer.Color = Color.Red.WithAlpha(0.5f);
        veteran.BoidSpriteRenderer.IsMirrored = true;
        veteran.Object.LocalScale = new Vector3(2);
        veteran.DeactivateIn();

        Assert.Equal(Describe(recruit), Describe(veteran));
    }

    /// <summary>Shows the visitor all values of an object and its helpers, and replaces them by what it returns.</summary>
    private static void Visit(object part, string path, Func<string, object, object> visit)
    {
        foreach (
            var field in part.GetType()
                .GetFields(
                    BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly
                )
        )
        {
            // A readonly number in a class can't carry anything over, so it is skipped. Inside a
            // struct it counts, because the struct as a whole can be replaced. Names are compared
            // by their beginning, which lets "<Id>" match the backing field of a property. Null is
            // skipped too, so a field set in only one of two boids shows as a missing line.
            bool isConstant = field.IsInitOnly && part is not ValueType && field.FieldType.IsValueType;
            if (isConstant || LastingFields.Any(field.Name.StartsWith) || field.GetValue(part) is not { } value)
                continue;
            string name = $"{path}/{field.Name}";
            // Components go to the visitor but are not entered, which keeps the walk from
            // spreading through the scene.
            if (value is bool or int or float or string or Enum or Component)
                value = visit(name, value);
            else if (value is ValueType || value.GetType().Namespace == typeof(Boid).Namespace)
                Visit(value, name, visit);
            // A struct was read as a boxed copy, so changes made inside it only count once the
            // copy is written back.
            field.SetValue(part, value);
        }
    }

    /// <summary>
    /// An enum at 0 becomes 1 and any other becomes 0, so it changes either way. Components come
    /// back as they are.
    /// </summary>
    private static object Change(object value) =>
        value switch
        {
            bool flag => !flag,
            int number => number + 1,
            float number => number + 1,
            string text => text + "!",
            Enum => Enum.ToObject(value.GetType(), Convert.ToInt32(value) == 0 ? 1 : 0),
            _ => value,
        };

    private static string Describe(Boid boid)
    {
        var lines = new List<string>();
        Visit(
            boid,
            "",
            (name, value) =>
            {
                lines.Add($"{name}: {value}");
                return value;
            }
        );
        var sprite = boid.BoidSpriteRenderer;
        lines.Add($"{sprite.Color} {sprite.IsMirrored} {sprite.Order} {boid.Object.LocalScale}");
        return string.Join('\n', lines);
    }
}
