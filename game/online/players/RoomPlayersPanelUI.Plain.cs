using static Quarnby.PartyUiBuild;

namespace Quarnby;

// The plain form, for a scene without the layout. It can't invite.
public sealed partial class RoomPlayersPanelUI
{
    private const float RowHeight = 118,
        RowSpacing = 10;

    private static RoomPlayersPanelUI? Spawn(Canvas? hostCanvas)
    {
        if (hostCanvas.Live is not { } canvas)
            return Instance;
        var ui = new Node("RoomPlayersPanel").Add<RoomPlayersPanelUI>();
        ui.BuildPlain();
        ui.Node.SetParent(canvas.Node, keepPlace: false);
        return ui;
    }

    private void BuildPlain()
    {
        var card = Plain.Window(this, 1152, 908);
        var list = Plain.List(CreateImage("Scroll", card, Color.Clear, raycast: true).Place(16, 120, 1120, 698).Node, RowSpacing);
        emptyText = Plain.Text("Empty", card, 30, TextSub, Anchor.Centre).Wrapping().Place(16, 120, 1120, 698);
        Plain.Text("Hint", card, 22, TextSub, Anchor.Centre).Wrapping().Saying("players_hint").Place(30, 828, 1092, 66);

        var ground = Plain.Plate("RowTemplate", list, CardColor).Height(RowHeight);
        var row = ground.Add<RoomPlayerRowUI>();
        row.background = ground;
        row.statusIcon = CreateImage("Status", row.Node, MicIdle, raycast: false, PartyUiSprites.Mic).Place(22, 37, 44, 44);
        row.nameText = Plain.Text("Name", row.Node, 34, TextMain).Place(88, 10, 804, 52);
        row.subText = Plain.Text("Sub", row.Node, 24, TextSub).Place(88, 62, 804, 44);
        row.mute = new(Plain.Button("Mute", row.Node, ButtonDanger, 26, out var muteLabel).Place(900, 20, 204, 78), muteLabel);
        rows = new(row);
    }
}
