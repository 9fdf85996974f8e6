/*
 * Buys a flat of tier 0, and in a separate visit furnishes it and spends a night there. Both
 * visits wait in AwaitHouse until the list of flats is read, before anything is asked of it.
 * Furnish does its work between EnterHome and Exit, and Place looks for a free cell for each
 * piece.
 */
namespace Quarnby.Bench;

// A standard flat in the house that all share, and what stands in it.
internal partial class CareerPlayer
{
    private static readonly string[] Furniture = ["double_bed", "sofa", "coffee_table", "bookcase", "wardrobe"];

    private static ApartmentManager Flats => ApartmentManager.Instance!;
    /// <summary>
    /// Adds up the catalogue prices by item id. First throws if an id in Furniture isn't in the
    /// catalogue.
    /// </summary>
    private static int FurniturePrice =>
        Furniture.Sum(static piece => FurnitureCatalog.Instance!.All.First(item => item!.itemId == piece)!.moneyPrice);
    private static int FlatPrice => Flats.GetTierPrice(0);

    private void BuyFlat()
    {
        DriveTo("apartments_b1");
        AwaitHouse();
        var answer = Flats.TryBuy(Flats.FindFirstFreeUnit(0));
        // Started is not yet bought, so the wait below looks for both the flat and its door code.
        Must(answer == ApartmentPurchaseResult.Started, "buy a flat", $"{answer}");
        WaitFor(static () => Flats is { HasApartment: true, DoorCode.Length: > 0 }, 10, "the flat is his");
    }

    private void AwaitHouse() => WaitFor(static () => Flats is { IsReconciled: true, UnitsLoaded: true }, 60, "the list of flats is read");

    private void Furnish()
    {
        DriveTo("apartments_b1");
        AwaitHouse();
        var before = Wallet.Money;
        Must(ApartmentInteriorLoader.Instance!.EnterHome(), "enter his flat");
        PassDoor();
        foreach (var piece in Furniture)
            Place(FurnitureCatalog.Instance!.All.First(item => item!.itemId == piece)!);
        diary.Count("money spent on furniture", before - Wallet.Money);
        Must(SleepManager.Instance!.StartSleep(HoursOfSleep, force: false), "sleep at home");
        WaitFor(static () => !SleepManager.Instance!.IsSleeping, 10, "the night is over");
        Must(ApartmentInteriorLoader.Instance!.Exit(), "leave his flat");
        PassDoor();
    }

    /// <summary>Where there is room.</summary>
    private void Place(FurnitureItemData piece)
    {
        var decor = ApartmentDecorManager.Instance!;
        var answer = ApartmentDecorManager.PlaceResult.Blocked;
        // Goes through 20 by 20 cells row by row: cell 45 is column 5 in row 2. Only Blocked leads
        // on to the next cell, so any other refusal ends the search and is reported below.
        for (var cell = 0; cell < 400 && answer == ApartmentDecorManager.PlaceResult.Blocked; cell++)
            answer = decor.TryPlace(piece, 0, cell % 20, cell / 20, 0, allowBuy: true, out _);
        Must(answer == ApartmentDecorManager.PlaceResult.Ok, $"place a {piece.itemId}", $"{answer}");
        Skip(WindowSeconds);
    }
}
