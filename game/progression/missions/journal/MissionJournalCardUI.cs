namespace Quarnby;

/// <summary>A mission in the journal's list. It draws what the window gives it, and reports taps by its place.</summary>
public sealed class MissionJournalCardUI : Widget
{
    public struct View
    {
        public string number,
            title,
            description;
        public Sprite? image;

        /// <summary>Stands where there is no image.</summary>
        public string placeholder;
        public Color placeholderColor;
        public float progress01;
        public string progressText;

        /// <summary>Empty for no chip.</summary>
        public string chipText;
        public Color chipColor;
        public bool chipInteractable,
            dimmed,
            selected;
    }

    public Button button = null!,
        chipButton = null!;
    public MissionHeadUI head = null!;
    public Node selectedMark = null!;
    public AlphaGroup canvasGroup = null!;
    public Image progressFill = null!,
        chipImage = null!;
    public Label progressText = null!,
        chipText = null!;

    private Action<int>? _onClicked,
        _onChip;

    public int Index { get; private set; } = -1;

    protected override void Prepare()
    {
        Listen(button.Clicked, () => _onClicked?.Invoke(Index));
        Listen(chipButton.Clicked, () => _onChip?.Invoke(Index));
    }

    public void Setup(int index, Action<int> onClicked, Action<int> onChip)
    {
        (Index, _onClicked, _onChip) = (index, onClicked, onChip);
        Node.Name = $"Card{index}";
    }

    public void Refresh(in View view)
    {
        head.Refresh(view);
        SetFill(progressFill, view.progress01);
        progressText.Text = view.progressText;
        chipButton.Show(view.chipText != "", view.chipInteractable);
        (chipText.Text, chipImage.Color) = (view.chipText, view.chipColor);
        button.BaseColor = view.selected ? MissionColors.CardSelected : MissionColors.Card;
        selectedMark.IsActive = view.selected;
        canvasGroup.Alpha = view.dimmed ? MissionColors.ClaimedAlpha : 1;
    }

    /// <summary>An image that can't be filled is made as wide as the share.</summary>
    public static void SetFill(Image fill, float fraction)
    {
        if (fill.FillKind == ImageFill.Bar)
            fill.FillAmount = Maths.Clamp01(fraction);
        else
            PartyUiBuild.SetBarFill(fill, fraction);
    }
}
