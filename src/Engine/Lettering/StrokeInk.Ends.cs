namespace Marchwyn.Engine.Lettering;

using System.Numerics;

internal sealed partial class StrokeInk
{
    // a short hook is too short to flare
    private static bool IsHook(LetterPath stroke, int step) =>
        stroke.Steps.Count > 1
        && !stroke.Steps[step].IsCurve
        && Vector2.Distance(stroke.StartOf(step), stroke.Steps[step].End) < 18;

    // the stroke's relative width at an end
    private float Amount(StrokeEnd end) =>
        end.Kind switch
        {
            EndKind.Arch => recipe.Pick(0.62f, 0.55f),
            EndKind.Free => recipe.Flare,
            EndKind.OnLine when end.IsUpright => recipe.Flare,
            EndKind.OnLine when !end.MeetsStroke => recipe.Flare,
            EndKind.Corner => 1,
            _ => end.IsLevel || end.IsUpright ? 1 : 0.85f,
        };

    private (Vector2 Left, Vector2 Right) Cut(StrokeEnd end, Vector2 centre, Vector2 left, Vector2 right)
    {
        if (end.Kind == EndKind.Corner)
        {
            var further = end.Outwards * Half(end.Outwards);
            return (left + further, right + further);
        }

        if (end.Kind != EndKind.OnLine)
            return (left, right);

        // the end is cut along one line; only the tops of free stems slope up to the right
        bool rises = !end.MeetsStroke && end.Outwards.Y > 0 && end.At.Y >= 75;
        float slope = rises ? recipe.TopSlope : 0;
        var direction = end.Outwards;
        float middle = centre.X + direction.X / direction.Y * (end.At.Y - centre.Y);
        return (OnLine(left), OnLine(right));

        Vector2 OnLine(Vector2 point)
        {
            float missing = end.At.Y + slope * (point.X - middle) - point.Y;
            return point + direction * (missing / (direction.Y - slope * direction.X));
        }
    }
}
