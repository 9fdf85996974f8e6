using static Quarnby.LootItemKind;

namespace Quarnby;

/// <summary>Leads from a loot item to whoever keeps such things: the wallet, the save or the garage.</summary>
public static class LootGrantService
{
    /// <summary>However it came to the player.</summary>
    public static bool IsOwned(LootItemDef? item) =>
        item is { refId: { Length: > 0 } id }
        && item.kind switch
        {
            Pet => PetManager.Instance?.IsOwned(id) ?? SaveManager.Instance?.IsPetOwned(id) ?? false,
            Emote => SaveManager.Instance?.IsEmoteOwned(id) ?? false,
            Skin => SaveManager.Instance?.IsSkinOwned(id) == true || IapSkinLedger.IsOwned(id),
            Vehicle => GarageManager.Instance?.CountOwnedOfModel(id) > 0,
            _ => false,
        };

    /// <summary>Saving is the caller's matter. What no catalog knows is not granted.</summary>
    public static bool Grant(LootItemDef? item) =>
        item?.kind switch
        {
            Gems or Money => GrantAmount(item),
            Pet => PetOf(item) is not null && SaveManager.Instance?.GrantPet(item.refId, saveNow: false) == true,
            Emote => EmoteOf(item) is not null && SaveManager.Instance?.GrantEmote(item.refId, saveNow: false) == true,
            Skin => SkinManager.Get(item.refId) is not null && SaveManager.Instance?.GrantSkin(item.refId, saveNow: false) == true,
            Vehicle => GrantVehicle(VehicleOf(item)),
            _ => false,
        };

    public static void GrantBundledTrailer(VehicleData vehicle)
    {
        var trailerId =
            vehicle.bundledTrailerId.Length > 0 ? vehicle.bundledTrailerId : TrailerManager.GetBundledTrailerId(vehicle.vehicleId);
        if (string.IsNullOrEmpty(trailerId))
            return;
        if (TrailerManager.Instance is not { } trailers)
        {
            Log.Warning(
                $"[LootGrantService] Машина '{vehicle.vehicleId}' выдана из контейнера, но TrailerManager в сцене нет — прицеп '{trailerId}' из комплекта НЕ выдан."
            );
            return;
        }
        // Or the trailer would be booked as what the gems were spent on.
        EconomyAnalytics.SpendPending("loot", null, EconomyAnalytics.Gems);
        if (trailers.GrantBundledTrailerFor(vehicle) is null)
            Log.Warning(
                $"[LootGrantService] Машина '{vehicle.vehicleId}' выдана из контейнера, но прицеп '{trailerId}' из комплекта не заспавнился."
            );
    }

    public static Sprite? ResolveIcon(LootItemDef? item) =>
        item?.icon
        ?? item?.kind switch
        {
            Pet => PetOf(item)?.icon,
            Emote => EmoteOf(item)?.LargePicture,
            Skin => SkinManager.Get(item.refId)?.icon ?? ClassOf(item)?.icon,
            Vehicle => VehicleOf(item)?.PictureIn(VehiclePaint.FactoryIndex),
            _ => null,
        };

    public static string ResolveName(LootItemDef? item) =>
        item switch
        {
            { kind: Money } => Loc.GetOr("loot_item_money", "${0:N0}", item.amount),
            { kind: Gems } => Loc.GetOr("loot_item_gems", "{0} сл.", item.amount),
            { nameLocKey: { Length: > 0 } key } when Loc.Has(key) => Loc.Get(key),
            not null when NameOfThing(item) is { } name => name,
            { fallbackName.Length: > 0 } => item.fallbackName,
            { itemId.Length: > 0 } => item.itemId,
            _ => Loc.GetOr("loot_item_unknown", "Предмет"),
        };

    private static bool GrantAmount(LootItemDef item)
    {
        if (item.amount < 1 || PlayerWallet.Instance is not { } wallet)
            return false;
        if (item.kind == Gems)
            wallet.AddGems(item.amount);
        else
            wallet.AddMoneyUntracked(item.amount);
        return true;
    }

    /// <summary>One that has to wait for a spot in the garage is the player's all the same.</summary>
    private static bool GrantVehicle(VehicleData? vehicle)
    {
        if (vehicle is null || GarageManager.Instance is not { } garage)
            return false;
        if (garage.DeliverPaidVehicle(vehicle, out var isWaiting, notifyDelivered: false) is null && !isWaiting)
            return false;
        GrantBundledTrailer(vehicle);
        return true;
    }

    private static string? NameOfThing(LootItemDef item) =>
        item.kind switch
        {
            Pet => PetOf(item)?.LocalizedName,
            Emote => EmoteOf(item)?.LocalizedName,
            Skin => SkinManager.Get(item.refId)?.NameWithClass ?? ClassOf(item)?.LocalizedName,
            Vehicle => VehicleOf(item)?.LocalizedName,
            _ => null,
        };

    private static PetData? PetOf(LootItemDef item) => PetCatalog.Instance?.GetById(item.refId);

    private static EmoteData? EmoteOf(LootItemDef item) => EmoteCatalog.Instance?.GetById(item.refId);

    private static CharacterData? ClassOf(LootItemDef item) => CharacterBonusManager.Instance?.GetCharacterById(item.refId);

    private static VehicleData? VehicleOf(LootItemDef item) => GarageManager.Instance?.GetVehicleData(item.refId);
}
