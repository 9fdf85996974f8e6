namespace Quarnby;

/// <summary>A numbered door of the motel. It stands open for its tenant, names another's, and offers a free room.</summary>
public sealed partial class MotelRoomDoor : Interactable
{
    public int roomNumber = 1;
    public MotelZone? zone;

    /// <summary>Where the player stands when he has left the room.</summary>
    public Node? exitPoint;
    public Label? numberText;
    public Label? plateText;

    private string _nick = "",
        _prompt = "";

    public enum DoorState
    {
        Free = 0,
        Taken = 1,
        Mine = 2,
    }

    public int RoomNumber => roomNumber;
    public DoorState State { get; private set; }
    public Node? ExitPoint => exitPoint;
    public MotelZone? Zone => zone = zone.Live ?? Node.GetInParents<MotelZone>();

    public override string PromptText => _prompt;
    public override InteractionIcon PromptIcon => IconOr(State == DoorState.Mine ? InteractionIcon.OpenBuilding : InteractionIcon.Inspect);
    public override bool IsAvailable => ApartmentInteriorLoader.Instance is not { IsBusy: true };

    protected override void Created()
    {
        numberText?.Text = $"{roomNumber}";
        Listen(LocalizationManager.OnLanguageChanged, WriteTexts);
    }

    protected override void Started() => WriteTexts();

    public void Bind(MotelZone owner) => zone = owner;

    public void Refresh()
    {
        var (state, nick) = MotelManager.Instance switch
        {
            { IsBooked: true } motel when motel.Room == roomNumber => (DoorState.Mine, ""),
            { } motel when motel.OccupantNick(roomNumber) is { } tenant => (DoorState.Taken, tenant),
            _ => (DoorState.Free, ""),
        };
        if ((state, nick) == (State, _nick))
            return;
        (State, _nick) = (state, nick);
        WriteTexts();
        SetOpen(state == DoorState.Mine);
    }

    public override void Interact(PlayerInteraction player)
    {
        if (State == DoorState.Taken)
            HudHintToastUI.Instance?.Show(MotelManager.Instance?.WhoLivesIn(roomNumber));
        else if (State == DoorState.Mine)
            MotelManager.Instance?.EnterRoom();
        else if (Zone is { } motel)
            motel.OpenPanel(roomNumber);
        else
            Log.Warning("[MotelRoomDoor] Нет MotelZone в родителях.");
    }

    private void WriteTexts()
    {
        _prompt = State switch
        {
            DoorState.Mine => Loc.GetOr("motel_prompt_enter_room_fmt", "В номер {0}", roomNumber),
            DoorState.Taken => Loc.GetOr("motel_prompt_room_taken_fmt", "Комната {0} · занято", roomNumber),
            _ => Loc.GetOr("motel_prompt_room_free_fmt", "Комната {0} · ресепшн", roomNumber),
        };
        plateText?.Text = State == DoorState.Mine ? Loc.GetOr("motel_plate_mine", "Ваш номер") : _nick;
    }
}
