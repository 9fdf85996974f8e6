namespace Quarnby;

// When the guide's core is over, the card asks to open the journal until the player has. The starter offer is told of only then.
public sealed partial class MissionHudWidget
{
    private const string PrefsInvite = "ftue.missionsInvite";

    public static Signal OnInviteChanged { get; } = new();

    private static bool? s_inviteCache;
    private bool _inviteShown;

    public static bool IsInvitePending => s_inviteCache ??= Prefs.GetInt(PrefsInvite) == 1;

    [AtStart(StartStage.Earliest)]
    private static void ResetStatics() => s_inviteCache = null;

    public static void RequestMissionsInvite() => SetInvite(true);

    private static void ClearInvite() => SetInvite(false);

    private static void SetInvite(bool pending)
    {
        if (pending == IsInvitePending)
            return;
        s_inviteCache = pending;
        Prefs.Keep(PrefsInvite, pending ? 1 : 0);
        OnInviteChanged.Raise();
    }

    private void HandleInviteChanged()
    {
        StopInviteFx();
        Refresh();
    }

    private void ShowInvite()
    {
        PrepareOverride(null, Loc.GetOr("ftue6_widget_missions", "Задания"));
        ShowLines(Loc.GetOr("ftue6_widget_missions_hint", "Нажми и выбери задание"), "", 0);
        StartInviteFx();
    }

    private void StartInviteFx()
    {
        if (_inviteShown)
            return;
        _inviteShown = true;
        FtuePulse.Attach(FtueHighlightId.MissionsInviteButton, openJournalButton);
        FtuePulse.Attach(FtueHighlightId.MissionsInviteTitle, titleText);
    }

    private void StopInviteFx()
    {
        if (!_inviteShown)
            return;
        _inviteShown = false;
        FtuePulse.Detach(openJournalButton);
        FtuePulse.Detach(titleText);
    }
}
