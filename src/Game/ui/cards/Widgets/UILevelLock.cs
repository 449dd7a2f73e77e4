namespace Marchwyn.UI;

/// <summary>An overlay that stands in for some content until the player reaches a level.</summary>
public sealed class UILevelLock : Component
{
    public Text TextUnlockLevel { get; set; }

    /// <summary>Shown only from that level on.</summary>
    public List<SceneObject> HideObjects { get; set; } = [];

    public void SetLevelLock(int unlockLevel)
    {
        bool isUnlocked = Level.PlayerLevel >= unlockLevel;
        TextUnlockLevel.Value = $"{unlockLevel}";
        Object.SetActive(!isUnlocked);
        SetObjects(isUnlocked);
    }

    public void SetObjects(bool visible) => HideObjects.ForEach(content => content.SetActive(visible));
}
