using Quarnby.Staging;

namespace Quarnby.Tests;

public sealed class RefineryWindow : WindowSample<RefineryPanelUI>
{
    public override bool ListsFit => true;

    public override void Open(Stage stage)
    {
        var plant = RefineryController.All[0];
        plant.requireAccess = false;
        Lab.Manager.MarkResearched(ResourceType.Diesel);
        Lab.Manager.MarkResearched(ResourceType.HeavyFuelOil);
        plant.AddCrude(150);
        plant.Hub!.Add(ResourceType.Diesel, 120);
        plant.Lines[2].stored = 100;
        plant.Lines[4].recipe.requiredPlayerLevel = 99;
        foreach (var line in plant.Lines.Take(3))
            plant.TrySetValve(line, open: true);
        Panel.Open(plant);
    }
}
