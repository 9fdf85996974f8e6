namespace Quarnby;

/// <summary>A finished product that waits in the factory.</summary>
public sealed class MiniFactoryOutputRowUI : Widget
{
    public Image icon = null!;
    public Label label = null!;
    public Label count = null!;
    public Label note = null!;
    public Button take = null!;

    public ResourceType Type { get; private set; }

    protected override void Prepare() => Listen(take.Clicked, () => MiniFactoryPanelUI.Instance?.OnTake(this));

    public void Set(ResourceType type, int packs)
    {
        Type = type;
        icon.ShowOrHide(RecipeIcons.ForResource(type));
        label.Text = ResourceWarehouse.NameOf(type);
        count.Text = MiniFactoryPanelUI.Times(packs);
    }
}
