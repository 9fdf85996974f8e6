using Quarnby.Staging;

namespace Quarnby.Tests;

public sealed class SellerWindow : WindowSample<LumberjackPanelUI>
{
    public override void Open(Stage stage)
    {
        ToolManager.Instance!.DebugSetTool("jackhammer");
        ToolManager.Instance.GetTool(HarvestToolKind.Pickaxe)!.durability = 200;
        Scenes.FindAll<LumberjackNpc>().Single(static seller => seller.packType == ResourceType.Boulder).Interact(PlayerInteraction.Local!);
    }
}
