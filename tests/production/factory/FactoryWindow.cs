using Quarnby.Staging;

namespace Quarnby.Tests;

public class FactoryWindow : WindowSample<MiniFactoryPanelUI>
{
    // The asphalt line has two recipes.
    public override bool ListsFit => true;

    public override void Fill(Stage stage)
    {
        var factory = MiniFactoryController.Instance!;
        List<int> goods = [.. factory.Products.Select(static type => (int)type)];
        factory.LoadFromSave(
            new()
            {
                outputTypes = goods,
                outputCounts = goods.ConvertAll(static _ => 2),
                jobs =
                [
                    .. factory
                        .Recipes.Take(8)
                        .Select(static recipe => new MiniFactoryJobSaveData { recipeId = recipe.recipeId, cyclesLeft = 50 }),
                ],
            }
        );
        factory.DebugAddAllInputs(20);
    }

    public override void Open(Stage stage) => MiniFactoryPanelUI.Open(MiniFactoryController.Instance);
}
