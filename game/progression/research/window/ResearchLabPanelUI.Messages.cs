namespace Quarnby;

// What the window hears while it is open, and what it says to that.
public sealed partial class ResearchLabPanelUI
{
    private long _completedFrame = -1;

    protected override void ListenWhileOpen(Subscriptions events)
    {
        var wallet = PlayerWallet.Instance;
        events.Listen(Lab?.OnStateChanged, MarkDirty);
        events.Listen(Lab?.OnEntryStarted, HandleEntryStarted);
        events.Listen(Lab?.OnEntryQueued, HandleEntryQueued);
        events.Listen(Lab?.OnEntryCompleted, HandleEntryCompleted);
        events.Listen(wallet?.OnMoneyChanged, MarkDirty);
        events.Listen(wallet?.OnGemsChanged, MarkDirty);
        events.Listen(SystemUnlockManager.Instance?.OnSystemUnlocked, MarkDirty);
        events.Listen(RecipeBookManager.Instance?.OnBookChanged, MarkDirty);
        events.Listen(ProfessionManager.Instance?.OnLevelUp, MarkDirty);
        events.Listen(LocalizationManager.OnLanguageChanged, HandleLanguageChanged);
    }

    public void ShowMessage(string? text, bool isError = false) =>
        message.Tell(text, messageSeconds, isError ? messageErrorColor : messageInfoColor);

    private void HideMessage() => message.Hide();

    private bool Refuse(string? reason)
    {
        GameSfx.Play2D("ui_error");
        ShowMessage(reason, isError: true);
        return false;
    }

    private void MarkDirty() => _dirty = true;

    private void MarkDirty<T>(T news) => MarkDirty();

    private void MarkDirty<T1, T2>(T1 subject, T2 news) => MarkDirty();

    private void HandleLanguageChanged() => (_dirty, _textsStale) = (true, true);

    private void HandleEntryStarted(int entryIndex)
    {
        // The queue moves on in the frame of a completion, whose message matters more.
        if (_completedFrame != Time.FrameNumber)
            ShowMessage(Loc.GetOr("research3_msg_started", "Исследование запущено: «{0}»", Lab!.TitleAt(entryIndex)));
    }

    private void HandleEntryQueued(int entryIndex) =>
        ShowMessage(
            Loc.GetOr("research_msg_queued", "В очереди: «{0}». Начнётся само, когда лаборатория освободится", Lab!.TitleAt(entryIndex))
        );

    private void HandleEntryCompleted(int entryIndex)
    {
        labStatus.HandleEntryCompleted(entryIndex);
        if (Lab?.EntryAt(entryIndex) is not { } entry)
            return;
        _completedFrame = Time.FrameNumber;
        ShowMessage(ResearchLabManager.GetDoneText(entry));
        treeView.PlayDonePunch(entryIndex);
    }
}
