namespace Quarnby;

// What the owner has published. A value of another type counts as not set.
public sealed partial class RemoteAvatarView
{
    private string _characterId = "",
        _skinId = "",
        _chatUid = "",
        _voiceId = "",
        _petId = "";
    private bool _petDirty;
    private Node? _petRoot;
    private PetFollower? _petFollower;

    /// <summary>Hears of every player of the room.</summary>
    public void HandlePropertiesChanged(RoomPlayer player, PropertyTable changed)
    {
        if (player.ActorNumber != OwnerActorNumber)
            return;
        ApplyProps(changed);
        ShowProperties();
    }

    private void ShowProperties()
    {
        RefreshOverlays();
        UpdateVisualMode();
        RefreshParked();
        RefreshPet();
        RefreshTrailer();
    }

    private void ApplyProps(PropertyTable props)
    {
        foreach (var (key, value) in props)
            ApplyProperty(key, value, value as string ?? "");
    }

    private void ApplyProperty(string key, object? value, string text)
    {
        switch (key)
        {
            case MultiplayerProps.Vehicle:
                _vehicleModelId = text;
                break;
            case MultiplayerProps.Paint when value is int paint:
                _vehiclePaintIndex = paint;
                break;
            case MultiplayerProps.Character:
                _skinPending |= Changes(ref _characterId, text);
                break;
            case MultiplayerProps.Skin:
                _skinPending |= Changes(ref _skinId, text);
                break;
            case MultiplayerProps.ChatUid:
                _chatUid = text;
                break;
            case MultiplayerProps.VoiceId:
                _voiceId = text;
                break;
            case MultiplayerProps.Vip:
                _vip = value is true;
                break;
            case MultiplayerProps.Cargo when value is int count:
                _cargoCount = count;
                break;
            case MultiplayerProps.CargoTypes:
                _cargoPairs = value as int[];
                break;
            case MultiplayerProps.Pet:
                _petDirty |= Changes(ref _petId, text);
                break;
            case MultiplayerProps.Trailer:
                _trailerDirty |= Changes(ref _trailerModelId, text);
                break;
            case MultiplayerProps.PassengerOf:
                RideWith(value as int? ?? 0);
                break;
            case MultiplayerProps.Parked:
                ReadParked(value);
                break;
        }
    }

    private void RefreshPet()
    {
        if (!Changes(ref _petDirty, false))
            return;
        _petRoot.Live?.Destroy();
        (_petRoot, _petFollower) = (null, null);
        var idAndName = _petId.Split('|', 2);
        if (PetCatalog.Instance?.GetById(idAndName[0]) is not { petPrefab: { } template } breed)
            return;
        if (template.Get<PetFollower>() is null)
        {
            Log.Warning($"[Multiplayer] На префабе питомца '{breed.petId}' нет PetFollower — собака не показана.", this);
            return;
        }
        _petRoot = template.Copy(position: Node.Position, rotation: Quaternion.Identity, scene: Node.Scene);
        _petRoot.Name = "NetPet_" + OwnerActorNumber;
        _petFollower = _petRoot.Get<PetFollower>()!;
        _petFollower.InitRemote(Node, breed);
        _petFollower.SetOwnerInVehicle(_inVehicle);
        _petFollower.SetPetName(Sanitize(idAndName.ElementAtOrDefault(1)));
    }
}
