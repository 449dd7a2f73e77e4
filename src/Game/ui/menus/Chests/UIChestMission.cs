/*
 * Reads the mission from ChestController and shows either its progress or the button that collects
 * the chest. It draws only in SetChestMisson, so new progress appears when that is called or the
 * panel is next enabled.
 */
namespace Marchwyn.UI;

/// <summary>Shows the won missions that count towards the bonus chest, and hands it out.</summary>
public sealed class UIChestMission : Component
{
    public Image ImageChest { get; set; }
    public Image ImageProgressFill { get; set; }
    public SceneObject GoCollectBtn { get; set; }
    public SceneObject GoProgressbar { get; set; }
    public Text TextProgress { get; set; }

    public void SetChestMisson()
    {
        var chestMission = ChestController.Instance.ChestMission;
        float progress = chestMission.GetProgress();
        ImageProgressFill.Fill = progress;
        TextProgress.Value = chestMission.GetProgressString();
        // Bar and button exclude each other: 0.8 shows the bar, 1 or more the button.
        GoProgressbar.SetActive(progress < 1);
        GoCollectBtn.SetActive(progress >= 1);
        ImageChest.Sprite = ChestPictures.Find(chestMission.Chest.chestType);
    }

    public void ActionCollectChest() => ChestController.Instance.CollectMissionChest();

    protected override void Enabled() => SetChestMisson();
}
