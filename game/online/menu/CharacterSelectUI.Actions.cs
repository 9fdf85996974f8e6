namespace Quarnby;

// Continue, new game and delete, and the questions on the way.
public sealed partial class CharacterSelectUI
{
    private const string StartSound = "menu_game_start";

    public NameInputDialogUI nameInputDialog = null!;
    public ConfirmDeleteDialogUI confirmDeleteDialog = null!;
    public UnreadableSaveDialogUI unreadableSaveDialog = null!;

    private bool _cloudGateDialogShown;
    private bool _mayReplaceUnreadable;

    /// <summary>There is a saved game, but none that can be continued.</summary>
    private bool IsSaveUnreadable { get; set; }

    public void RequestDeleteProgress()
    {
        SetPodiumClicksEnabled(false);
        var name = _mainMeta?.playerName is { Length: > 0 } own ? own : CharacterSelectBootstrap.DefaultPlayerName;
        confirmDeleteDialog.Show(name, Answer(ExecuteReset), Answer());
    }

    public void AskToQuit()
    {
        SetPodiumClicksEnabled(false);
        confirmDeleteDialog.ShowMessage(Loc.Get("menu_quit_question"), Loc.Get("save_unreadable_quit"), Answer(GameLoop.Quit), Answer());
    }

    private void ExecuteReset()
    {
        bootstrap.ResetProgress();
        ClearPersistPending();
        RefreshSaveInfo();
        // A bought skin went with the game, and can't begin a new one.
        if (!IsSkinLocked(SelectedSkin))
            return;
        _previewByClass.Clear();
        InitPodiumSkins();
        SelectCharacter(_selectedIndex);
    }

    private void OnContinueClicked()
    {
        if (OwnedSkinOrPurchase() is { } skin && bootstrap.ContinueGame(skin.skinId))
            GameSfx.Play2D(StartSound);
    }

    private void OnNewGameClicked()
    {
        if (OwnedSkinOrPurchase() is null)
            return;
        if (IsSaveUnreadable && !_mayReplaceUnreadable)
            AskAboutUnreadableSave(AskForName);
        else
            AskForName();
    }

    private void AskForName()
    {
        SetPodiumClicksEnabled(false);
        nameInputDialog.Show(StartNewGame, Answer());
    }

    private void StartNewGame(string playerName)
    {
        SetPodiumClicksEnabled(true);
        if (OwnedSkinOrPurchase() is { } skin && bootstrap.StartNewGame(skin.skinId, playerName))
            GameSfx.Play2D(StartSound);
    }

    private void HandleSlotUnreadable()
    {
        // Its summary may be sound all the same, but promises what can't be had.
        (_mainMeta, IsSaveUnreadable) = (null, true);
        Refresh();
        AskAboutUnreadableSave(null);
    }

    private void AskAboutUnreadableSave(Action? goOn)
    {
        SetPodiumClicksEnabled(false);
        unreadableSaveDialog.Show(Answer(Accept), Answer());

        void Accept()
        {
            _mayReplaceUnreadable = true;
            goOn?.Invoke();
        }
    }

    private void HandleCloudGateBlocked()
    {
        _cloudGateDialogShown = true;
        SetPodiumClicksEnabled(false);
        confirmDeleteDialog.ShowMessage(
            Loc.Get("cloud_gate_msg"),
            Loc.Get("cloud_gate_signin_btn"),
            Loc.Get("cloud_gate_skip_btn"),
            Answer(bootstrap.RetryCloudSignIn),
            Answer(bootstrap.ContinueWithoutCloud)
        );
    }

    /// <summary>Who wanted to delete one saved game, or to begin without one, doesn't mean the one that has just come from the cloud.</summary>
    private void DropQuestions(int replacedSlots)
    {
        if (replacedSlots == 0)
            return;
        confirmDeleteDialog.Hide();
        nameInputDialog.Hide();
        unreadableSaveDialog.Close();
        Answer()();
    }

    private void HandleSlotsReady()
    {
        if (_cloudGateDialogShown)
        {
            confirmDeleteDialog.Hide();
            Answer()();
        }
        RefreshCloudGate();
        if (_characters.Length == 0)
            return;
        RefreshMainMeta();
        if (_persistPending && SkinManager.Get(_committedSkinId) is { } skin && !IsSkinLocked(skin))
            TryPersistCommitted();
        else
        {
            ClearPersistPending();
            AdoptSavedSelection();
        }
        Refresh();
    }

    /// <summary>What a dialog's button does: the stage is the player's again, and then the deed is done.</summary>
    private Action Answer(Action? deed = null) =>
        () =>
        {
            _cloudGateDialogShown = false;
            SetPodiumClicksEnabled(true);
            deed?.Invoke();
        };

    private void SetPodiumClicksEnabled(bool isEnabled)
    {
        podiumClickDetector.SetClickEnabled(isEnabled);
        characterScreen.SetInteractable(isEnabled);
    }
}
