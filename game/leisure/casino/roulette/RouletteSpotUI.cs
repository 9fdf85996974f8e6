namespace Quarnby;

/// <summary>One spot of the board on the screen: the player's chips on it, how many others bet there, and whether it has won.</summary>
public sealed class RouletteSpotUI : Widget, IShowsState
{
    public int spotId;
    public Image background = null!;
    public Button button = null!;
    public Label? label;
    public Node badge = null!,
        remoteMark = null!;
    public Label badgeText = null!,
        remoteText = null!;

    private Color? _baseColor;
    private int _shownAmount = -1,
        _shownRemote = -1;

    /// <summary>The pointer or the selection has come to it, or gone.</summary>
    public Signal PointingChanged { get; } = new();

    public int SpotId => spotId;
    public Button Button => button;
    public bool IsPointedAt { get; private set; }
    public Color BaseColor => _baseColor ??= background.Color;

    public void Show(ControlState state)
    {
        if (IsPointedAt == (state is ControlState.Hovered or ControlState.Pressed))
            return;
        IsPointedAt = !IsPointedAt;
        PointingChanged.Raise();
    }

    public void SetAmount(int amount)
    {
        if (amount == _shownAmount)
            return;
        (_shownAmount, badge.IsActive) = (amount, amount > 0);
        badgeText.Text = RoulettePanelUI.CompactMoney(amount);
    }

    public void SetRemoteCount(int players)
    {
        if (players == _shownRemote)
            return;
        (_shownRemote, remoteMark.IsActive) = (players, players > 0);
        remoteText.Text = $"{players}";
    }

    public void SetHighlight(bool on, Color colour)
    {
        var plain = BaseColor;
        background.Color = on ? colour : plain;
    }
}
