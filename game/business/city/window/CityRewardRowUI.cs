/*
 * Shows one level of the city as achieved, next or locked. Bind gives the row its level, and
 * Refresh compares that with the city's level and points. It rewrites the row only when the
 * standing or the points left differ from _shown, then lets Dress set colours and visibility.
 * MarkTextsStale forgets what was shown, which forces the next Refresh to write, for instance in
 * another language.
 */
namespace Quarnby;

/// <summary>One level of the city and its reward.</summary>
public sealed class CityRewardRowUI : Widget
{
    private enum Standing
    {
        Achieved,
        Next,
        Locked,
    }

    public Image levelCircle = null!,
        rewardIcon = null!,
        stateChip = null!,
        progressFill = null!;
    public Label levelText = null!,
        titleText = null!,
        descText = null!,
        stateText = null!;
    public Node lockIcon = null!,
        progressRoot = null!,
        nextFrame = null!;
    public AlphaGroup contentGroup = null!;
    public float lockedAlpha = 0.6f;
    public Color doneColor = new(0.42f, 0.6f, 0.31f),
        nextColor = new(0.95f, 0.65f, 0.2f),
        lockedColor = new(0.6f, 0.61f, 0.64f);

    /// <summary>None: everything is to be written anew.</summary>
    private (Standing Standing, int PointsLeft)? _shown;

    public int Level { get; private set; }

    public void Bind(int level, Sprite? icon)
    {
        (Level, levelText.Text) = (level, $"{level}");
        rewardIcon.ShowOrHide(icon);
        // Two locked levels give the same pair, (Locked, 0), so without this a row bound to
        // another level would keep the old title and reward.
        MarkTextsStale();
    }

    public void MarkTextsStale() => _shown = null;

    public void Refresh(int cityLevel, int points)
    {
        // With the city at level 3, rows up to 3 are achieved, 4 is next and those from 5 on are
        // locked.
        var standing =
            Level <= cityLevel ? Standing.Achieved
            : Level == cityLevel + 1 ? Standing.Next
            : Standing.Locked;
        var goal = Math.Max(0, CityRewardTexts.Threshold(Level));
        // Counted for the next level alone: a goal of 500 with 420 points leaves 80. Elsewhere it
        // stays 0, so a change in points doesn't rewrite those rows.
        var left = standing == Standing.Next ? Math.Max(0, goal - points) : 0;
        if (_shown == (standing, left))
            return;
        _shown = (standing, left);
        titleText.Text = Loc.GetOr("city3_reward_title", "Ур. {0} · {1:N0} очк.", Level, goal);
        descText.Text = CityRewardTexts.Describe(Level);
        // A locked row gets one of the last two texts as well, but Dress hides the chip that goes
        // with it.
        stateText.Text =
            standing == Standing.Next ? Loc.GetOr("city3_reward_left", "Ещё {0:N0}", left)
            : CityRewardTexts.HasReward(Level) ? Loc.GetOr("city3_reward_done", "Получено")
            : Loc.GetOr("city3_level_reached", "Достигнут");
        // Not kept up to date in rows that aren't next; their progress bar is hidden.
        progressFill.FillAmount = CityRewardTexts.ProgressToward(Level, points);
        Dress(standing);
    }

    public void PlayLevelUp() => levelCircle.Rect.Punch(0.35f, 0.6f);

    private void Dress(Standing standing)
    {
        levelCircle.Color = stateChip.Color = standing switch
        {
            Standing.Achieved => doneColor,
            Standing.Next => nextColor,
            _ => lockedColor,
        };
        lockIcon.IsActive = standing == Standing.Locked;
        stateChip.Node.IsActive = standing != Standing.Locked;
        progressRoot.IsActive = nextFrame.IsActive = standing == Standing.Next;
        contentGroup.Alpha = standing == Standing.Locked ? lockedAlpha : 1;
    }
}
