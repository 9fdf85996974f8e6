using Quarnby.Staging;

namespace Quarnby.Tests;

public sealed class BagToolsWindow : WindowSample<PlayerInventoryPanelUI>
{
    public override bool ListsFit => true;

    public override void Fill(Stage stage) =>
        ToolManager.Instance!.AddTool(ToolCatalog.Basic(HarvestToolKind.Pickaxe)!.id, "test")?.durability = 3;

    public override void Open(Stage stage) => Panel.OpenTools(HarvestToolKind.Pickaxe);
}
