namespace Quarnby;

/// <summary>The way into the journal, for its key, the phone and the HUD card. The window is made beside it at the first use.</summary>
public sealed class MissionJournalPanelUI : Manager<MissionJournalPanelUI>
{
    public const Key JournalKey = Key.J;

    public static bool IsAvailable => MissionManager.Instance is { IsInitialized: true };

    public bool IsOpen => MissionJournalWindowUI.Instance is { IsOpen: true };

    protected override void Frame()
    {
        if (IsAvailable && WindowKeys.TakeOpener(JournalKey))
            Open();
    }

    public void Open() => MissionJournalWindowUI.Show();

    public void Close() => MissionJournalWindowUI.Hide();

    public void RefreshAllRows() => MissionJournalWindowUI.RefreshIfOpen();
}
