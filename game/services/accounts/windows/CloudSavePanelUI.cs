namespace Quarnby;

/// <summary>Who is signed in, and how it stands with the save's copy. Takes over the cloud row of the settings while a server is set.</summary>
public sealed class CloudSavePanelUI : WindowPanel
{
    public Label accountText = null!;
    public Label stateText = null!;
    public Image stateDot = null!;
    public Node localNote = null!;
    public Button accountButton = null!;
    public Button chooseButton = null!;

    private (CloudState, string User, string? Name)? _shown;

    private static CloudState State => CloudSaveManager.Instance?.State ?? CloudState.Offline;

    protected override void Prepare()
    {
        Listen(accountButton.Clicked, static () => AccountFormUI.Instance?.Open());
        Listen(chooseButton.Clicked, static () => Scenes.Find<SaveConflictUI>()?.Open());
    }

    protected override void Started() => Listen(SettingsPanelUI.Instance?.CloudButton.Clicked, Open);

    protected override void Frame()
    {
        if (SettingsPanelUI.Instance is { IsOpen: true } settings)
        {
            settings.SetCloudRowVisible(ServerLink.HasServer);
            settings.CloudStatusDot.Color = ColorOf(State);
        }
        if (IsOpen && _shown != (State, Account.UserId, Account.Name))
            Show();
    }

    public void Open()
    {
        ShowWindow();
        Show();
    }

    private void Show()
    {
        _shown = (State, Account.UserId, Account.Name);
        accountText.Text =
            Account.Name is { } name ? Loc.Get("account_is_named", name)
            : Account.UserId.Length > 0 ? Loc.Get("account_is_guest")
            : Loc.Get("account_is_unknown");
        (stateText.Text, stateDot.Color) = (TextOf(State), ColorOf(State));
        localNote.IsActive = ServerLink.IsOwnServer;
        accountButton.Node.IsActive = Account.IsOnline && Account.Name is null && !ServerLink.IsOwnServer && State != CloudState.Conflict;
        chooseButton.Node.IsActive = State == CloudState.Conflict;
    }

    private static string TextOf(CloudState state) =>
        state switch
        {
            CloudState.Saved => Loc.Get("cloud_state_saved"),
            CloudState.Waiting => Loc.Get("cloud_state_waiting"),
            CloudState.Conflict => Loc.Get("cloud_state_conflict"),
            _ => Loc.Get("cloud_state_offline"),
        };

    private static Color ColorOf(CloudState state) =>
        state switch
        {
            CloudState.Saved => Theme.Good,
            CloudState.Waiting => Theme.Gold,
            CloudState.Conflict => Theme.Attention,
            _ => Theme.TextOff,
        };
}
