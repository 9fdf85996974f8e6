using Quarnby.Staging;

namespace Quarnby.Tests;

internal static class FurniturePlay
{
    public static ApartmentDecorManager Decor => ApartmentDecorManager.Instance!;
    public static FurnitureEditController Mode => FurnitureEditController.Instance!;
    public static ApartmentSaveData Section => SaveManager.Instance!.CurrentData!.apartment;
    public static PlayerWallet Wallet => PlayerWallet.Instance!;

    public static FurnitureItemData Item(string id) => FurnitureCatalog.Instance!.All.Single(item => item!.itemId == id)!;

    /// <summary>Gives a flat of that tier, without a server, and goes in.</summary>
    public static void MoveIn(this Stage stage, int tier = 0)
    {
        Section.SetOwnership("b1", 1 + (20 * tier), since: 1, price: 0, iap: false);
        stage.GoHome();
    }

    public static void GoHome(this Stage stage)
    {
        Assert.True(ApartmentInteriorLoader.Instance!.EnterHome());
        stage.PassDoor();
    }

    public static void GoOut(this Stage stage)
    {
        Assert.True(ApartmentInteriorLoader.Instance!.Exit());
        stage.PassDoor();
    }

    /// <summary>Until the camera is up.</summary>
    public static void Furnish(this Stage stage, Key key = Key.B)
    {
        stage.Press(key);
        Assert.True(Mode.IsActive);
        stage.Run(2.1);
    }

    public static Vector2 PixelOf(int x, int z, int grid = 0) =>
        Camera.Main!.ToScreen(Decor.Grids[grid].CellToWorld(x, z)) is var at ? new(at.X, at.Y) : default;

    public static ApartmentDecorManager.PlaceResult Put(string id, int x, int z, int rot = 0, int grid = 0) =>
        Decor.TryPlace(Item(id), grid, x, z, rot, allowBuy: true, out _);
}
