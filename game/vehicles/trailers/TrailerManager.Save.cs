namespace Quarnby;

// Whatever was saved, after a load every trailer stands free in the park, with its cargo.
public sealed partial class TrailerManager
{
    /// <summary>Metres from where it was left at which the player would look for a trailer in vain.</summary>
    private const float NoticedFrom = 60;
    private const float NoticeDelay = 2,
        NoticeSeconds = 6;

    /// <summary>Of models that this version doesn't know; they are written back as they came.</summary>
    private readonly List<TrailerSaveData> _unknown = [];

    public List<TrailerSaveData> BuildSaveData() => [.. _spawned.Select(RecordOf), .. RecordsOfDue(), .. _unknown];

    public void LoadFromSave(List<TrailerSaveData>? trailers)
    {
        foreach (var trailer in _spawned)
            trailer.Node.Destroy();
        _spawned.Clear();
        _unknown.Clear();
        if (trailers is not { Count: > 0 })
            return;
        if (TrailerParkingZone.Instance is null)
            Log.Warning("[TrailerManager] Стоянки прицепов нет в сцене — прицепы встанут по сохранённым позам.", this);
        var isAnyMoved = false;
        foreach (var record in trailers)
            if (!string.IsNullOrEmpty(record?.trailerId) && Restore(record) is { } trailer)
                isAnyMoved |= WasMoved(record, trailer);
        if (isAnyMoved)
            After(NoticeDelay, TellWhereTheyAre);
    }

    private static TrailerSaveData RecordOf(GameTrailer trailer) =>
        new()
        {
            instanceId = trailer.InstanceId,
            trailerId = trailer.TrailerDataId,
            attachedToVehicleId = trailer.AttachedVehicleInstanceId,
            posX = trailer.Node.Position.X,
            posY = trailer.Node.Position.Y,
            posZ = trailer.Node.Position.Z,
            yaw = (Maths.HeadingOf(trailer.Node.Forward) + 360) % 360,
            packs = trailer.BuildCargoSaveData(),
        };

    private GameTrailer? Restore(TrailerSaveData record)
    {
        if (GetTrailerData(record.trailerId) is not { trailerPrefab: not null } data)
        {
            Log.Warning($"[TrailerManager] Прицеп '{record.trailerId}' не найден в каталоге — пропуск.", this);
            _unknown.Add(record);
            return null;
        }
        var (position, rotation) = (PlaceIn(record), Maths.Yaw(record.yaw));
        TrailerParkingZone.Instance?.GetSpawnPose(_spawned, out position, out rotation);
        var trailer = SpawnTrailerAt(data, position, rotation, record.instanceId);
        trailer?.LoadCargoFromSave(record.packs);
        return trailer;
    }

    private static Vector3 PlaceIn(TrailerSaveData record) => new(record.posX, record.posY, record.posZ);

    /// <summary>One that came with a vehicle from the menu never stood anywhere.</summary>
    private static bool WasMoved(TrailerSaveData record, GameTrailer trailer) =>
        !string.IsNullOrEmpty(record.attachedToVehicleId)
        || (PlaceIn(record) != Vector3.Zero && Maths.FlatDistance(PlaceIn(record), trailer.Node.Position) > NoticedFrom);

    private static void TellWhereTheyAre() =>
        HudHintToastUI.Instance?.ShowNext(
            Loc.GetOr("trailer_back_in_park", "Прицепы вместе с грузом ждут на стоянке прицепов"),
            NoticeSeconds
        );
}
