namespace Quarnby;

/// <summary>Where goods lie or are wanted, as the card calls it.</summary>
public enum HaulPlace
{
    None,
    Warehouse,
    Rig,
    Refinery,
    Factory,
    Sawmill,
    StoneCrusher,
    Smelter,
    Forest,
    Quarry,
    Mine,
    ParkedVehicle,
    ParkedTrailer,
    CityHall,
    Customer,
    CrudeSale,
    ExportPier,
    ImportPier,
    Minimarket,
    Trader,
}
