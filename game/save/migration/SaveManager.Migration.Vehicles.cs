/*
 * Brings the garage of old saves up to date. Version 28 turns bare model ids into ids of single
 * vehicles and redirects the references, version 30 derives the purchased slots from the number of
 * vehicles, and version 43 adds vehicles earned by videos. The last relies on the ids that the
 * first gave.
 */
namespace Quarnby;

// Steps for the garage.
public sealed partial class SaveManager
{
    private const int VideosForVehicle43 = 3;

    /// <summary>What was kept for a model goes to its first vehicle. A number that is in use already isn't given again.</summary>
    private static void NumberVehicles28(SaveData data)
    {
        var owned = data.ownedVehicleIds;
        var firstOfModel = new Dictionary<string, string>();
        for (var i = 0; i < owned.Count; i++)
        {
            var model = owned[i];
            // Skips empty entries and those that already carry more than the model id.
            if (model.Length == 0 || VehicleIdentity.ModelIdOf(model) != model)
                continue;
            // Written back at once, so that the next call sees this id as taken.
            owned[i] = VehicleIdentity.NextInstanceId(model, owned, bare: 0);
            firstOfModel.TryAdd(model, owned[i]);
        }

        Renumber(ref data.activeVehicleId);
        data.vehicleCargos.ForEach(record => Renumber(ref record.vehicleId));
        data.vehicleFuels.ForEach(record => Renumber(ref record.vehicleId));
        data.vehicleCanisters.ForEach(record => Renumber(ref record.vehicleId));
        data.vehicleConditions.ForEach(record => Renumber(ref record.vehicleId));
        data.staff.allStaff.ForEach(member => Renumber(ref member.assignedVehicleId));

        // Null, empty and already numbered ids aren't in the map and stay as they are.
        void Renumber(ref string? id) => id = firstOfModel.GetValueOrDefault(id ?? "") ?? id;
    }

    /// <summary>
    /// With 5 vehicles and 3 base slots this gives 2; with fewer vehicles than base slots it gives
    /// 0.
    /// </summary>
    private static void CountGarageSlots30(SaveData data) =>
        data.purchasedGarageSlots = Math.Max(0, data.ownedVehicleIds.Count - GameBalanceConfig.Instance.garageBaseSlots);

    private static void RestoreAdVehicles43(SaveData data)
    {
        foreach (var progress in data.adVehicleProgress)
        {
            if (progress.vehicleId is not { Length: > 0 } model)
                continue;
            // Enough videos count as a claim, and an earlier claim is kept.
            progress.claimed |= progress.watched >= VideosForVehicle43;
            // Adds the vehicle only if no owned one has that model.
            if (progress.claimed && !data.ownedVehicleIds.Exists(id => VehicleIdentity.ModelIdOf(id) == model))
                data.ownedVehicleIds.Add(NextVehicleInstanceId(data, model));
        }
    }
}
