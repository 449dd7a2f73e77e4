namespace Marchwyn.UI;

/// <summary>Chooses or changes the player's name. The first name registers him with the backend.</summary>
public sealed class GuiPlayerName : UIFormPanel
{
    private const string RandomBotName = "MarchHero";
    private const int RefusedNameDialog = 1;

    private bool ableToCloseWindow;
    private Routine? request;

    public InputField InputField { get; set; }
    public Text PlaceHolderText { get; set; }
    public SceneObject CancelButton { get; set; }

    private static bool IsInTutorial => TutorialController.Instance.IsInTutorial;

    /// <summary>What an empty field stands for.</summary>
    private static string ProposedName =>
        IsInTutorial && Player.Instance.HasDefaultName ? RandomBotName : Player.Instance.PlayerName;

    private bool IsStillSendNameToServer => request is { IsDone: false };

    /// <summary>Only a whole name counts, not a part of it.</summary>
    public static bool NameIsOffensive(string playerName) =>
        Helpers
            .GetLocalizedString("ProfanityFilter")
            .Split(',', StringSplitOptions.RemoveEmptyEntries | StringSplitOptions.TrimEntries)
            .Contains(Clean(playerName), StringComparer.OrdinalIgnoreCase);

    /// <summary>Returns '\0' for a character that no name can have, and for one that takes two.</summary>
    public static char HandleOnValidateInput(char character) =>
        char.IsSurrogate(character) || !NameLetters.IsAllowed(character) ? '\0' : character;

    public override void InitScreen()
    {
        PlaceHolderText.Value = ProposedName;
        CancelButton.SetActive(!IsInTutorial);
        InputField.Value = "";
        InputField.Select();
    }

    public void OnValueChanged(string input)
    {
        OkButton.IsInteractable |= input.Length > 0;
        if (!IsStillSendNameToServer)
            StatusText.Value = "";
    }

    public void OnEndEdit(string input)
    {
        if (IsStillSendNameToServer)
            return;
        string name = Clean(input);
        if (NameIsOffensive(name))
            Refuse();
        else
            request = StartRoutine(SendName(name.Length > 0 ? name : ProposedName));
    }

    public override void ActionClose()
    {
        if (ableToCloseWindow && IsFeedbackPanel())
            ActionCancel();
        else
            OnEndEdit(InputField.Value);
    }

    public override void GoBack()
    {
        if (!IsInTutorial)
            ActionCancel();
    }

    protected override void Enabled()
    {
        ableToCloseWindow = false;
        InputField.MaxLength = NameLetters.MaxNameLength;
        InputField.Validator = static (_, _, character) => HandleOnValidateInput(character);
        InputField.Changed += OnValueChanged;
        InputField.Submitted += OnEndEdit;
        ServerCommunicationController.OnPlayerRegistered += HandleOnPlayerRegistered;
        ServerCommunicationController.OnPlayerUpdated += HandleOnNameAccepted;
        ServerCommunicationController.OnPlayerUpdateFailed += HandleOnPlayerUpdateFailed;
        base.Enabled();
    }

    protected override void Disabled()
    {
        base.Disabled();
        InputField.Validator = null;
        InputField.Changed -= OnValueChanged;
        InputField.Submitted -= OnEndEdit;
        ServerCommunicationController.OnPlayerRegistered -= HandleOnPlayerRegistered;
        ServerCommunicationController.OnPlayerUpdated -= HandleOnNameAccepted;
        ServerCommunicationController.OnPlayerUpdateFailed -= HandleOnPlayerUpdateFailed;
    }

    protected override void Frame()
    {
        // a click beside the field must not take the keyboard from a form that has only this one
        if (Widgets.Selected is null)
            InputField.Select();
    }

    /// <summary>The name as others will see it.</summary>
    private static string Clean(string input) =>
        NameLetters.Clean(
            string.Concat(Helpers.GetConvertedPlayerName(input).Where(static character => !char.IsSurrogate(character)))
        );

    private IEnumerator<Wait> SendName(string name)
    {
        var requestType = Backend.IsRegisteredOnServer ? RequestType.UserUpdate : RequestType.UserRegister;
        if (Backend.IsRegisteredOnServer)
            Backend.UpdateUser(name.ToUpperInvariant());
        else
            Backend.Register(name.ToUpperInvariant());
        yield return WaitForAnswer(requestType);
        // without the backend's word the game goes on with the name, and sends it when it can
        Player.Instance.PlayerName = name;
        Finish();
    }

    private void Finish()
    {
        ableToCloseWindow = true;
        StatusText.Value = "";
        ActionCancel();
    }

    private void Refuse()
    {
        InitScreen();
        ShowStatus("PlayerName.Refused");
        var tutorial = TutorialController.Instance;
        tutorial.StartRoutine(
            tutorial.ShowZurazDialog(
                RefusedNameDialog,
                Enums.ZurazDialogCharacter.SoldierWorried,
                Enums.ZurazDialogTrigger.NameChange
            )
        );
    }

    private void HandleOnPlayerRegistered(string userIdFromServer) => HandleOnNameAccepted();

    private void HandleOnNameAccepted()
    {
        // other updates, such as a new level, must not close the form under the player's hands
        if (!IsStillSendNameToServer || Backend.IsWaitingFor(RequestType.UserUpdate))
            return;
        request?.Stop();
        Finish();
    }

    private void HandleOnPlayerUpdateFailed()
    {
        if (!IsStillSendNameToServer)
            return;
        request?.Stop();
        Refuse();
    }
}
