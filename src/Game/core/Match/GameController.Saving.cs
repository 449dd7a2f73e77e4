/*
 * Packs the current league points into a new JSON object under a single key.
 */
namespace Marchwyn.Core;

public sealed partial class GameController
{
    public JSONObject SaveValues() => new() { ["LeaguePointsToAddToUser"] = LeaguePointsToAddToUser };

    public void LoadValues(JSONObject? json)
    {
    }
}
