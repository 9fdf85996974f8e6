namespace Quarnby;

/// <summary>A player's name, group and balls, at the top of the pool panel.</summary>
public sealed class BilliardPlate : Widget
{
    public const float BallSlotSize = 40;

    public Image background = null!;
    public Label nameText = null!;
    public Label groupText = null!;

    /// <summary>Seven, for the balls of the group.</summary>
    public Image[] ballDots = null!;
    public Image eightBallSlot = null!;
    public Node? activeMark;
    public Image? portrait;

    /// <summary>Stands in the portrait's place for whoever has none.</summary>
    public Sprite? noPortrait;

    public Color idleColor = new(0, 0, 0, 0.55f);
    public Color activeColor = new(0.62f, 0.47f, 0.1f, 0.85f);
    public PottedBallStyle pottedStyle;
    public float pottedAlpha = 0.15f;

    public enum PottedBallStyle
    {
        Dim,
        Hide,
    }

    public void Show(BilliardMatch match, int player, IBilliardPlayer? participant)
    {
        var isIdle = match.CurrentPhase == BilliardMatch.Phase.Idle;
        var group = isIdle ? BilliardGroup.None : match.State.GroupOf(player);
        var isToMove = match.IsRunning && match.State.CurrentPlayer == player;
        nameText.Text = participant?.DisplayName ?? "";
        groupText.Text =
            group != BilliardGroup.None ? BilliardTexts.GroupText(group)
            : isIdle || match.State.IsBreak ? ""
            : Loc.GetOr("billiards_group_open", "Открытый стол");
        background.Color = isToMove ? activeColor : idleColor;
        activeMark?.IsActive = isToMove;
        portrait?.Sprite = PortraitOf(participant, player) ?? noPortrait;
        ShowBalls(group, match.Table.Sim);
    }

    /// <summary>The second of two people at this device is a guest, and has none.</summary>
    private static Sprite? PortraitOf(IBilliardPlayer? participant, int player) =>
        participant is NpcAiPlayer npc ? npc.Profile?.portrait?.Invoke()
        : player == 0 ? SkinManager.Face
        : null;

    private void ShowBalls(BilliardGroup group, BilliardSim sim)
    {
        var isKnown = group != BilliardGroup.None;
        for (var i = 0; i < ballDots.Length; i++)
        {
            var ball = BilliardGameState.FirstBallOf(group) + i;
            ShowBall(ballDots[i], isKnown && (sim.GetBall(ball).onTable || pottedStyle == PottedBallStyle.Dim), ball, sim);
        }
        ShowBall(eightBallSlot, isKnown && BilliardGameState.RemainingOnTable(group, sim) == 0, BilliardSim.EightBall, sim);
    }

    private void ShowBall(Image slot, bool visible, int ball, BilliardSim sim)
    {
        slot.Node.IsActive = visible;
        if (!visible)
            return;
        var picture = BilliardBallIcons.Default?.Get(ball);
        slot.Sprite = picture ?? PartyUiSprites.Circle;
        slot.Color = (picture is null ? BilliardBallIcons.ColorOf(ball) : Color.White).WithAlpha(
            sim.GetBall(ball).onTable ? 1 : pottedAlpha
        );
    }
}
