namespace Quarnby;

public sealed class FaqCategoryButtonUI : Widget
{
    public Button button = null!;
    public Image iconImage = null!;
    public Label label = null!;
    public Color normalBackground = new(0.914f, 0.875f, 0.776f);
    public Color selectedBackground = new(0.137f, 0.224f, 0.357f);
    public Color normalText = new(0.2f, 0.19f, 0.16f);
    public Color selectedText = Color.White;
    public Color normalIcon = new(0.137f, 0.224f, 0.357f);
    public Color selectedIcon = Color.White;

    private Action<FaqCategoryButtonUI>? _onClicked;

    public FaqCatalog.Category? Category { get; private set; }

    protected override void Prepare() => Listen(button.Clicked, () => _onClicked?.Invoke(this));

    public void Setup(FaqCatalog.Category category, Action<FaqCategoryButtonUI> onClicked)
    {
        (Category, _onClicked) = (category, onClicked);
        iconImage.Sprite = Resources.Load<Sprite>("FaqIcons/" + category.Id);
        iconImage.IsEnabled = iconImage.Sprite is not null;
        RefreshLabel();
        SetSelected(false);
    }

    public void RefreshLabel() => label.Text = Category is null ? "" : Loc.Get(Category.NameKey);

    public void SetSelected(bool isSelected)
    {
        button.BaseColor = isSelected ? selectedBackground : normalBackground;
        label.Color = isSelected ? selectedText : normalText;
        iconImage.Color = isSelected ? selectedIcon : normalIcon;
    }
}
