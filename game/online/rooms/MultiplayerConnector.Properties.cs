namespace Quarnby;

// Who the player is, for the others. What they drive is published by the proxy.
public sealed partial class MultiplayerConnector
{
    // Others compare these with their own before they offer a party, a visit or a duel.
    public const int PartyProtocolVersion = 2,
        ApartmentProtocolVersion = 2,
        FistFightProtocolVersion = FistFightManager.ProtocolVersion;

    private const float PropsPushSeconds = 10;

    private readonly record struct Profile(
        string Character,
        string Skin,
        string Company,
        int Level,
        long Barrels,
        long Money,
        string Pet,
        string ChatUid,
        string VoiceId,
        bool IsVip
    );

    private Profile? _published;
    private double _nextPropsPush;

    /// <summary>Publishes what has changed, without waiting for the next check.</summary>
    public void PushPropsNow() => PushLocalProperties(force: false);

    /// <summary>Below 1: the player rides with nobody.</summary>
    public void SetPassengerOf(int driverActorNumber) =>
        Rooms.SetLocalProperty(MultiplayerProps.PassengerOf, driverActorNumber > 0 ? driverActorNumber : null);

    private void HandleLocalSkinChanged(string skinId) => PushLocalProperties(force: true);

    private void PushPropsWhenDue()
    {
        if (!IsOnline || Time.RealNow < _nextPropsPush)
            return;
        _nextPropsPush = Time.RealNow + PropsPushSeconds;
        PushPropsNow();
    }

    private void PushLocalProperties(bool force)
    {
        if (!IsOnline)
            return;
        var profile = ReadProfile();
        if (!force && profile == _published)
            return;
        var table = new PropertyTable
        {
            [MultiplayerProps.Character] = profile.Character,
            [MultiplayerProps.Skin] = profile.Skin,
            [MultiplayerProps.Company] = profile.Company,
            [MultiplayerProps.Level] = profile.Level,
            [MultiplayerProps.Barrels] = profile.Barrels,
            [MultiplayerProps.Money] = profile.Money,
            [MultiplayerProps.Pet] = profile.Pet,
            [MultiplayerProps.ChatUid] = profile.ChatUid,
            [MultiplayerProps.VoiceId] = profile.VoiceId,
            [MultiplayerProps.PartyProtocol] = PartyProtocolVersion,
            [MultiplayerProps.ApartmentProtocol] = ApartmentProtocolVersion,
            [MultiplayerProps.FistFightProtocol] = FistFightProtocolVersion,
        };
        if (profile.IsVip || force || _published is { IsVip: true })
            table[MultiplayerProps.Vip] = profile.IsVip ? true : null;
        _published = profile;
        Rooms.SetLocalProperties(table);
    }

    private static Profile ReadProfile()
    {
        var save = SaveManager.Instance?.CurrentData;
        var character = save?.selectedCharacterId ?? "";
        return new(
            character,
            Skin: save?.selectedSkinId is { Length: > 0 } skin ? skin : character,
            Company: CompanyManager.Instance is { IsRegistered: true } company ? company.Data.companyName ?? "" : "",
            Level: PlayerLevelSystem.Instance?.Level ?? 0,
            Barrels: ResourceWarehouse.Instance?.GetAmount(ResourceType.Oil) ?? 0,
            Money: PlayerWallet.Instance?.Money ?? 0,
            PetManager.ActivePetNetValue,
            ChatUid: ChatManager.Instance?.MyUid ?? "",
            VoiceChatManager.LocalVoiceId,
            VipPerks.PublishBadge
        );
    }
}
