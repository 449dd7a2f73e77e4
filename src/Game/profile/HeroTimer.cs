namespace Marchwyn.Profile;

/// <summary>The countdown of a rented hero.</summary>
public sealed class HeroTimer
{
    public static event Action<Hero.HeroIds>? OnHeroTimerEnded;

    public void SetOrUpdateTimer(int skillId) { }

    public void StopTimer() { }

    public JSONObject Serialize() => new();

    public void Deserialize(JSONObject? jsonObject) { }
}
