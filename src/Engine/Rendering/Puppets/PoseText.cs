/*
 * Turns an attribute's words into a pose by working through a queue: the loop takes a keyword, and
 * the keyword's case takes the numbers that follow it. Fields without a keyword keep their rest
 * values, so an attribute with no words yields the rest pose.
 */
namespace Marchwyn.Engine.Rendering.Puppets;

using System.Numerics;
using System.Xml.Linq;

/// <summary>
/// Parses poses such as "turn 20 move 0 -3 scale 1.1 0.9 show"; the keywords are optional, in any order.
/// </summary>
internal static class PoseText
{
    public static PartPose Read(XAttribute attribute)
    {
        var pose = PartPose.Rest;
        var words = new Queue<string>(attribute.Value.Split(' ', StringSplitOptions.RemoveEmptyEntries));
        // A keyword at the very end with too few numbers hands over empty text, so the number
        // parser decides what happens.
        float Next() => PuppetFiles.Number(attribute, words.TryDequeue(out string? word) ? word : "");
        Vector2 NextPair() => new(Next(), Next());

        while (words.TryDequeue(out string? word))
        {
            // In "move 0 -3 show", "move" takes both numbers, which leaves "show" as the next
            // keyword; a surplus number would land here and throw.
            pose = word switch
            {
                "rest" => pose,
                "turn" => pose with { Turn = Next() },
                "move" => pose with { Move = NextPair() },
                "scale" => pose with { Scale = NextPair() },
                "show" => pose with { Look = PartLook.Shown },
                "hide" => pose with { Look = PartLook.Hidden },
                "over" => pose with { Order = PartOrder.Over },
                "under" => pose with { Order = PartOrder.Under },
                _ => throw PuppetFiles.Wrong(
                    attribute,
                    $"\"{word}\" is not a pose, expected rest, turn, move, scale, show, hide, over or under"
                ),
            };
        }
        return pose;
    }
}
