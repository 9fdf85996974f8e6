namespace Quarnby;

// What is put right in every document that is read, whatever its version.
public sealed partial class SaveManager
{
    private const int PortSecondSlotPaidGems = 99,
        TractorPriceDrop = 300_000;

    private const string CheaperTractor = "truck_man";

    private static void Repair(SaveData data)
    {
        data.chips = Math.Max(0, data.chips);
        // Before that moment had a field of its own, the last write stood for it.
        if (data.worldLeftUnix < 1)
            data.worldLeftUnix = data.timestamp;
        PetLedger.AppendTo(data.pet.ownedPetIds);
        RepairSkins(data);
        RepairPortSecondSlot(data);
        RepairBundledTrailers(data);
        RefundTractors(data);
        RepairGuide(data);
    }

    /// <summary>A game that was played before there was a guide looks like a new one, but for what it has done.</summary>
    private static void RepairGuide(SaveData data)
    {
        var wasPlayed = data.lifetimeEarnedMoney > 0 || data.missions.layoutVersion > 0;
        if (wasPlayed && data is { ftueVersion: 0, ftueStepIndex: 0, ftueCompleted: false, introCompleted: false })
            (data.ftueCompleted, data.introCompleted, data.ftueVersion) = (true, true, FtueManager.FtueVersion);
    }

    private static void RepairSkins(SaveData data)
    {
        if (data.ownedSkins.Count == 0 && !string.IsNullOrEmpty(data.selectedCharacterId))
            data.ownedSkins.Add(data.selectedCharacterId);
        WearClassWithoutSkin(data);
        if (SkinManager.ResolveClassId(data.selectedSkinId) is { Length: > 0 } classId)
            data.selectedCharacterId = classId;
    }

    private static void WearClassWithoutSkin(SaveData data)
    {
        if (string.IsNullOrEmpty(data.selectedSkinId))
            data.selectedSkinId = data.selectedCharacterId ?? "";
    }

    /// <summary>The slot of the earlier port moves to the new one. Who has bought it there again gets his ingots back.</summary>
    private static void RepairPortSecondSlot(SaveData data)
    {
        if (!data.port.secondSlotUnlocked)
            return;
        data.port.secondSlotUnlocked = false;
        if (!data.portTrade.secondImportSlotUnlocked)
            data.portTrade.secondImportSlotUnlocked = true;
        else if (!data.portSecondSlotRefunded)
        {
            data.portSecondSlotRefunded = true;
            Credit(ref data.portSlotRefundNoticeGems, PortSecondSlotPaidGems);
            Credit(ref data.gems, PortSecondSlotPaidGems);
        }
    }

    /// <summary>Some tractors once came without their trailers. Either of the two marks says that this was made good.</summary>
    private static void RepairBundledTrailers(SaveData data)
    {
        var wasRepaired = data.bundledTrailersRepaired;
        data.bundledTrailersRepaired = true;
        if (data.purchasedIapBundles.Contains(BundledTrailersRepairedMarker))
            return;
        data.purchasedIapBundles.Add(BundledTrailersRepairedMarker);
        if (wasRepaired)
            return;

        var owed = data.ownedVehicleIds.Select(static id => TrailerManager.GetBundledTrailerId(VehicleIdentity.ModelIdOf(id))).ToList();
        foreach (var trailer in data.trailers)
            owed.Remove(trailer.trailerId);
        foreach (var trailerId in owed.Where(static id => !string.IsNullOrEmpty(id)))
        {
            AddTrailerToSave(data, trailerId!);
            data.bundledTrailersNoticeCount++;
        }
    }

    /// <summary>Who had paid the old price would else lose by the new one, for a sale and the ranking go by that.</summary>
    private static void RefundTractors(SaveData data)
    {
        if (data.tractorPriceRefunded)
            return;
        data.tractorPriceRefunded = true;
        var refund = TractorPriceDrop * data.ownedVehicleIds.Count(static id => VehicleIdentity.ModelIdOf(id) == CheaperTractor);
        Credit(ref data.money, refund);
        Credit(ref data.tractorRefundNoticeMoney, refund);
    }

    /// <summary>Tells in the news what the repairs have given back. Without a feed that waits for a later load.</summary>
    private static void PostTrustRepairNotices(SaveData data)
    {
        if (NewsFeedManager.Instance is not { } news)
            return;
        if (data.portSlotRefundNoticeGems is > 0 and var gems)
        {
            var body = Loc.GetOr(
                "trust_port_refund_body",
                "Второй слот доставки в порту был оплачен дважды. Возвращаем {0} слитков — слот остаётся открытым.",
                gems
            );
            Post(Loc.GetOr("trust_port_refund_title", "Возврат слитков"), body, "port_slot_refund", gems);
            data.portSlotRefundNoticeGems = 0;
        }
        if (data.bundledTrailersNoticeCount is > 0 and var trailers)
        {
            var body = Loc.GetOr(
                "trust_trailer_body",
                "Тягач должен был прийти вместе с прицепом. Выдано прицепов: {0} — ждут на стоянке прицепов.",
                trailers
            );
            Post(Loc.GetOr("trust_trailer_title", "Прицеп из комплекта доставлен"), body, "bundled_trailer", trailers);
            data.bundledTrailersNoticeCount = 0;
        }
        if (data.tractorRefundNoticeMoney is > 0 and var money)
        {
            var body = Loc.Get("trust_tractor_body", Loc.Get($"vehicle_{CheaperTractor}_name"), money);
            Post(Loc.Get("trust_tractor_title"), body, "tractor_price", money);
            data.tractorRefundNoticeMoney = 0;
        }

        void Post(string title, string body, string kind, int value)
        {
            news.Post(NewsCategory.Self, NewsImportance.High, title, body, "money");
            AnalyticsManager.Track("trust_repair", AnalyticsParam.Of("kind", kind), AnalyticsParam.Of("value", value));
        }
    }
}
