namespace Marchwyn.UI;

public sealed class UIMainMenuLeague : Component
{
    public void ActionOnOpenLeague() => MainUIController.Instance.OpenLeague();
}
