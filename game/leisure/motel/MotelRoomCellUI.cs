namespace Quarnby;

/// <summary>One room in the motel's panel.</summary>
public sealed class MotelRoomCellUI : Widget
{
    public Button button = null!;
    public Image keyIcon = null!;
    public Label numberText = null!;
    public Label statusText = null!;

    public Color cellFreeColor = Theme.Neutral,
        cellTakenColor = new(0.55f, 0.2f, 0.2f, 0.85f),
        cellMineColor = Theme.Accent,
        cellSelectedColor = Theme.Gold.WithAlpha(0.95f),
        cellTextColor = Theme.Text,
        cellSubTextColor = Theme.Text2OverWorld,
        cellSelectedTextColor = new(0.08f, 0.08f, 0.1f);

    public int Room { get; private set; }

    protected override void Prepare() => Listen(button.Clicked, () => MotelPanelUI.Instance?.OnCell(this));

    /// <param name="tenant">Another player who has the room.</param>
    public void Show(int room, bool isMine, bool isSelected, string? tenant)
    {
        Room = room;
        Node.Name = $"Room {room}";
        numberText.Text = Loc.Get("common_number", room);
        statusText.Text = isMine ? Loc.GetOr("motel_cell_mine", "Ваша") : tenant ?? Loc.GetOr("motel_cell_free", "Свободно");
        button.BaseColor =
            isMine ? cellMineColor
            : tenant is not null ? cellTakenColor
            : isSelected ? cellSelectedColor
            : cellFreeColor;
        var isBright = isSelected && !isMine && tenant is null;
        keyIcon.Color = numberText.Color = isBright ? cellSelectedTextColor : cellTextColor;
        statusText.Color = isBright ? cellSelectedTextColor : cellSubTextColor;
    }
}
