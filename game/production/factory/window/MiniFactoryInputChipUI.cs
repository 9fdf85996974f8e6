namespace Quarnby;

/// <summary>A raw material or a part that the factory holds.</summary>
public sealed class MiniFactoryInputChipUI : Widget
{
    public Button button = null!;
    public Image highlight = null!;
    public Image icon = null!;
    public Label nameText = null!;
    public Label countText = null!;
    public Node partTag = null!;

    /// <summary>The selected recipe takes it.</summary>
    public Node neededMark = null!;

    public ResourceType Type { get; private set; }

    protected override void Prepare() => Listen(button.Clicked, () => MiniFactoryPanelUI.Instance?.OnChipClicked(this));

    public void Set(ResourceType type, int units)
    {
        Type = type;
        icon.ShowOrHide(RecipeIcons.ForResource(type));
        nameText.Text = ResourceWarehouse.NameOf(type);
        countText.Text = MiniFactoryPanelUI.Times(units);
        partTag.IsActive = RecipeCatalog.IsPart(type);
    }
}
