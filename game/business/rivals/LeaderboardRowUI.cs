/*
 * Draws one table entry as a row of the leaderboard. Setup may be called again with another
 * company and sets each part anew. The portrait stays out until ShowFace is called, which lets the
 * panel spread the loading over frames; from then on Setup draws it at once.
 */
namespace Quarnby;

/// <summary>A company in the ranking. One of the named rivals comes with face, logo and colour.</summary>
public sealed class LeaderboardRowUI : Widget
{
    public Image background = null!;
    public Label rankText = null!;
    public Label companyNameText = null!;
    public Label ceoNameText = null!;
    public Label netWorthText = null!;
    public Label leagueText = null!;
    public Node playerIndicator = null!;
    public Image avatarImage = null!;
    public Image logoImage = null!;
    public Image brandStripe = null!;
    public Color goldColor = new(1, 0.84f, 0);
    public Color silverColor = new(0.75f, 0.75f, 0.8f);
    public Color bronzeColor = new(0.8f, 0.5f, 0.2f);
    public Color normalColor = Color.White;

    /// <summary>
    /// Kept from the last Setup, because ShowFace comes later and gets no data.
    /// </summary>
    private CompetitorProfile? _profile;
    private bool _isPlayer,
        _showsFace;

    public void Setup(CompetitorData data, Color backgroundColor)
    {
        var ranking = LeaderboardManager.Instance;
        // Found by company name, not by id. The player gets no profile, and a rival without one
        // shows neither logo nor stripe.
        var profile = data.isPlayer ? null : CompetitorRegistry.Instance?.GetByCompanyName(data.companyName);
        background.Color = backgroundColor;
        // The number and its colour follow the rank in the entry, not the row's position in the
        // list.
        rankText.Show($"#{data.rank}", GetRankColor(data.rank));
        companyNameText.Text = data.isPlayer && ranking is not null ? ranking.PlayerDisplayName : data.companyName;
        companyNameText.Weight = data.isPlayer ? FontWeight.Bold : FontWeight.Medium;
        ceoNameText.ShowOrHide(ChiefOf(data, profile));
        netWorthText.Text = LeaderboardPanelUI.FormatMoney(data.netWorth);
        leagueText.Text = ranking?.GetLeagueInfo(data.league)?.ShortName ?? "";
        // Must be set before ShowBranding, which chooses between the player's face and the rival's
        // by it.
        playerIndicator.IsActive = _isPlayer = data.isPlayer;
        ShowBranding(profile);
    }

    /// <summary>From now on, of whoever stands in this row.</summary>
    public void ShowFace()
    {
        _showsFace = true;
        ShowBranding(_profile);
    }

    public Color GetRankColor(int rank) =>
        rank switch
        {
            1 => goldColor,
            2 => silverColor,
            3 => bronzeColor,
            _ => normalColor,
        };

    /// <summary>What is stored is in the language of the day when the table was made.</summary>
    private static string ChiefOf(CompetitorData data, CompetitorProfile? profile) =>
        data.isPlayer ? Loc.Get("leaderboard_player")
        : profile?.GetLocalizedCeoName() is { Length: > 0 } name ? name
        : data.ceoName;

    /// <summary>
    /// The logo and the stripe don't wait for ShowFace; only the avatar does. A null profile clears
    /// what the row's last company left behind.
    /// </summary>
    private void ShowBranding(CompetitorProfile? profile)
    {
        _profile = profile;
        avatarImage.ShowOrHide(
            !_showsFace ? null
            : _isPlayer ? SkinManager.Face
            : profile?.ceoAvatar
        );
        logoImage.ShowOrHide(profile?.logoSprite);
        (brandStripe.IsEnabled, brandStripe.Color) = (profile is not null, profile?.brandColor ?? Color.Clear);
    }
}
