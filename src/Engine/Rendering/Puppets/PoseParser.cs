/*
 * Reads one attribute into a pose, starting from the rest pose and letting each keyword change its
 * own field. Keywords and numbers come from one queue, so a keyword must consume exactly its own
 * numbers for the next token to be a keyword again.
 */
namespace Marchwyn.Engine.Rendering.Puppets;

using System.Numerics;
using System.Xml.Linq;

/// <summary>
/// Parses poses such as "turn 20 move 0 -3 scale 1.1 0.9 show"; the keywords are optional, in any order.
/// </summary>
internal static class PoseParser
{
    public static PartPose Read(XAttribute attribute)
    {
        var pose = PartPose.Rest;
        var tokens = new Queue<string>(attribute.Value.Split(' ', StringSplitOptions.RemoveEmptyEntries));
        float Next() => PuppetXml.ParseNumber(attribute, tokens.TryDequeue(out string? token) ? token : "");
        // Arguments are evaluated left to right, so X is taken before Y.
        Vector2 NextPair() => new(Next(), Next());

        while (tokens.TryDequeue(out string? token))
        {
            // A repeated keyword overwrites the earlier one: "turn 10 turn 20" gives 20. "rest"
            // changes nothing, so "turn 20 rest" stays turned.
            pose = token switch
            {
                "rest" => pose,
                "turn" => pose with { Rotation = Next() },
                "move" => pose with { Offset = NextPair() },
                "scale" => pose with { Scale = NextPair() },
                "show" => pose with { Visibility = PartVisibility.Shown },
                "hide" => pose with { Visibility = PartVisibility.Hidden },
                "over" => pose with { Order = PartOrder.Over },
                "under" => pose with { Order = PartOrder.Under },
                _ => throw PuppetXml.Error(
                    attribute,
                    $"\"{token}\" is not a pose, expected rest, turn, move, scale, show, hide, over or under"
                ),
            };
        }
        return pose;
    }
}
