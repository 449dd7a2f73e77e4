/*
 * Carries the game state between the controllers and a JSON object or its UTF-8 text. Reflection
 * over the JSONObject properties drives both directions, so a property's name is also its key in
 * the saved form: renaming one cuts it off from data already stored, while a new one joins without
 * further code. The byte methods wrap the JSON methods, and PlayedTime is handled apart from the
 * sections because it is a plain number.
 */
namespace Marchwyn.Profile;

using System.Reflection;
using System.Text;

/// <summary>The whole game state as one record, for a cloud save. Every section may be missing.</summary>
public sealed class SaveGame
{
    private const string PlayTimeKey = "PlayTime";

    /// <summary>The sections of the JSON form, under their property's name and in the order of declaration.</summary>
    private static readonly PropertyInfo[] Sections =
    [
        .. typeof(SaveGame)
            .GetProperties()
            .Where(static property => property.PropertyType == typeof(JSONObject) && property.Name != nameof(ChestData))
            .OrderBy(static property => property.MetadataToken),
    ];

    public JSONObject? PlayerData { get; set; }
    public JSONObject? UpgradeData { get; set; }
    public JSONObject? HeroSkillData { get; set; }
    public JSONObject? IabData { get; set; }
    public JSONObject? QuestData { get; set; }
    public JSONObject? GameStateData { get; set; }
    public JSONObject? PlayerStatsData { get; set; }
    public JSONObject? TutorialData { get; set; }
    public JSONObject? OptionData { get; set; }
    public JSONObject? ServerCommunicationData { get; set; }
    public JSONObject? ShareData { get; set; }
    public JSONObject? RemoteNotficationData { get; set; }
    public JSONObject? SkillCardsData { get; set; }
    public JSONObject? SpecialOfferData { get; set; }
    public JSONObject? TrackingStatsData { get; set; }
    public JSONObject? CompetitionData { get; set; }
    public JSONObject? GoldSessionData { get; set; }
    public JSONObject? AutoLeagueData { get; set; }
    public JSONObject? ServerCommunicationCacheData { get; set; }

    /// <summary>Not part of the JSON form: chests stay on their device.</summary>
    public JSONObject? ChestData { get; set; }

    /// <summary>In ticks.</summary>
    public long PlayedTime { get; set; }
    /// <summary>
    /// SerializeData does not write it and DeserializeData does not set it, so it does not survive
    /// a round trip through JSON.
    /// </summary>
    public bool IsCloudSave { get; set; }

    public JSONObject SerializeData()
    {
        var json = new JSONObject();
        foreach (var section in Sections)
            json[section.Name] = (JSONObject?)section.GetValue(this);
        json[PlayTimeKey] = PlayedTime;
        return json;
    }

    public byte[] SerializeByteData() => Encoding.UTF8.GetBytes(SerializeData().ToText());

    /// <summary>
    /// Null input returns false and leaves the object as it was. Otherwise the whole set of
    /// sections is overwritten, not merged.
    /// </summary>
    public bool DeserializeData(JSONObject? jsonData)
    {
        if (jsonData is null)
            return false;
        // An absent section and a JSON null both end as null here, which tells the controller that
        // later loads it to use its own preference keys.
        foreach (var section in Sections)
            section.SetValue(this, jsonData[section.Name] is { IsNull: false } value ? value : null);
        PlayedTime = jsonData.GetLong(PlayTimeKey);
        return true;
    }

    /// <summary>
    /// Text that parses to null also gives false, through the null check in DeserializeData.
    /// </summary>
    public bool DeserializeByteData(byte[]? bytes) =>
        bytes is not null && DeserializeData(JSONObject.Parse(Encoding.UTF8.GetString(bytes)));
}
