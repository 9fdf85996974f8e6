/*
 * Measures entering, viewing, editing and leaving a flat over two visits, using the timing helpers
 * of InteriorBench. The first visit fills the flat after its own views are measured, so the second
 * shows the same views furnished.
 */
using Quarnby.Staging;

namespace Quarnby.Bench;

internal static class FurnitureBench
{
    /// <summary>The largest flat, empty and at its limit with every kind of piece: the way in and out, a look across it, the edit view.</summary>
    public static void Run()
    {
        using var stage = Stage.NewGame(draw: true);
        var loader = ApartmentInteriorLoader.Instance!;
        var decor = ApartmentDecorManager.Instance!;
        SaveManager.Instance!.CurrentData!.apartment.SetOwnership("b1", 55, since: 1, price: 0, iap: true);
        for (var visit = 0; visit < 2; visit++)
        {
            InteriorBench.Pass(stage, "in", loader.EnterHome);
            Console.WriteLine($"{decor.PlacedCount} pieces");
            loader.TeleportPlayer(decor.Grids[0].CellToWorld(8, 4), Maths.Yaw(70));
            Frames(stage, "room");
            FurnitureEditController.Instance!.Enter();
            Frames(stage, "edit");
            // Filling must wait until the edit view is measured and must come before Done ends the
            // editing.
            Fill(decor);
            FurnitureEditController.Instance.Done();
            InteriorBench.Pass(stage, "out", loader.Exit);
        }
    }

    private static void Frames(Stage stage, string view)
    {
        stage.Run(3);
        InteriorBench.Frames(stage, view);
        Console.WriteLine($"        {Renderer.DrawnTriangles} triangles");
    }

    /// <summary>
    /// Places one of each kind, largest first while there is room, then the smallest kinds once
    /// more up to the cap. With 30 kinds and a cap of 40, the ten smallest come twice. A piece
    /// without a free spot is passed over, as a smaller one may still fit.
    /// </summary>
    private static void Fill(ApartmentDecorManager decor)
    {
        var kinds = FurnitureCatalog.Instance!.All.OfType<FurnitureItemData>().OrderByDescending(static item => item.Cells).ToList();
        foreach (var item in kinds.Concat(kinds.TakeLast(decor.Cap - kinds.Count)))
        {
            if (decor.PlacedCount == decor.Cap || !decor.FindFreeSpot(item, 0, out var grid, out var x, out var z))
                continue;
            decor.Inventory.Add(item.no, 1);
            decor.TryPlace(item, grid, x, z, 0, allowBuy: false, out _);
        }
    }
}
