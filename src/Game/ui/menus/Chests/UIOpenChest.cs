namespace Marchwyn.UI;

public sealed class UIOpenChest : Component
{
    public void Init(Chest? chest) => Object.SetActive(true);
}
