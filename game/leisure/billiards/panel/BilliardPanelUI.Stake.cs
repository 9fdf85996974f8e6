using static Quarnby.BilliardTexts;

namespace Quarnby;

// Choosing and paying the stake, before each game against an opponent.
public sealed partial class BilliardPanelUI
{
    public Node stakeRoot = null!;
    public Label? stakeTitle;
    public Label stakeInfo = null!;
    public Label? stakeRewardsText;
    public Label? stakeBalanceText;
    public Image? stakePortrait;
    public Image[] stakeStars = [];
    public RowList<BilliardStakeButton> stakeButtons = null!;
    public Button stakePlayButton = null!;
    public Button stakeBackButton = null!;

    private int[] _stakeOptions = [];
    private bool _stakeRaised;
    private int _selectedStake = -1;

    public static bool CanAfford(int stake) => stake < 1 || PlayerWallet.Instance?.Money >= stake;

    private void ShowStakeScreen()
    {
        if (_npcProfile is not { } profile || Match.IsRunning)
            return;
        Match.Clear();
        PutCueAway();
        _session = null;
        _stakeOptions = BilliardNpcSession.BuildStakeOptions(profile, out _stakeRaised);
        _selectedStake = Array.FindIndex(_stakeOptions, CanAfford);
        _players[0] = new LocalHumanPlayer(Loc.GetOr("billiards_player_you", "Вы"));
        _players[1] = new NpcAiPlayer(profile.DisplayName, Match.Node.GetOrAdd<BilliardAI>(), profile.SkillFor(_stakeRaised), profile);

        ShowScreen(stakeRoot);
        ShowOpponent(profile, BilliardsProgress.GetNpc(profile.NpcId));
        RefreshStakeButtons();
        RefreshPlates();
        statusText.Text = Loc.GetOr("billiards_status_stake", "Ставка");
        StartKeysAt(stakePlayButton.IsInteractable ? stakePlayButton : stakeBackButton);
    }

    private void ShowOpponent(BilliardNpcProfile profile, BilliardNpcRecord record)
    {
        stakeTitle?.Text =
            record.wins + record.losses < 1
                ? profile.DisplayName
                : Loc.GetOr("billiards_stake_title_record_fmt", "{0} · счёт {1}:{2}", profile.DisplayName, record.wins, record.losses);
        var line = profile.Line(_stakeRaised);
        var rewards = Prospects(profile, record);
        stakeInfo.Text = Lines(
            line == "" ? "" : Loc.GetOr("common_quote", "«{0}»", line),
            stakeRewardsText is null ? Smaller(rewards, 75) : ""
        );
        stakeRewardsText?.Text = rewards;
        stakePortrait?.Sprite = profile.portrait?.Invoke();
        // A hustler doesn't give himself away.
        var stars = profile.SkillFor(raised: false).Stars;
        for (var i = 0; i < stakeStars.Length; i++)
            stakeStars[i].Color = i < stars ? Theme.Gold : Theme.Neutral;
    }

    private void RefreshStakeButtons()
    {
        stakeButtons.Show(
            _stakeOptions.Index(),
            (button, stake) => button.Show(stake.Item, CanAfford(stake.Item), stake.Index == _selectedStake, () => SelectStake(stake.Index))
        );
        stakePlayButton.IsInteractable = _selectedStake >= 0;
        stakeBalanceText?.Text = $"{PlayerWallet.Instance?.Money ?? 0}";
    }

    private void MoneyChanged(int money)
    {
        if (!stakeRoot.IsActive)
            return;
        if (_selectedStake < 0 || !CanAfford(_stakeOptions[_selectedStake]))
            _selectedStake = Array.FindIndex(_stakeOptions, CanAfford);
        RefreshStakeButtons();
    }

    private void SelectStake(int index)
    {
        if (!CanAfford(_stakeOptions[index]))
        {
            Toast(NoMoney);
            return;
        }
        _selectedStake = index;
        RefreshStakeButtons();
    }

    private void OnStakePlayClicked()
    {
        if (_npcProfile is not { } profile || Match.IsRunning || _selectedStake < 0)
            return;
        var session = new BilliardNpcSession(profile, _stakeOptions[_selectedStake], _stakeRaised);
        if (!session.TryPay(out var deny))
        {
            Toast(deny);
            RefreshStakeButtons();
            return;
        }
        _session = session;
        StartNewMatch(breaker: profile.npcBreaksFirst ? 1 : 0);
    }
}
