using static Quarnby.PartyUiBuild;

namespace Quarnby;

// The plain form, for a game without the layout.
public sealed partial class FurnitureEditHudUI
{
    protected override void BuildFallback()
    {
        modal = Add<Modal>();
        var top = Plain.Plate("Top", Node, HudRowColor).Node;
        TopStrip(top.Rect, TopHeight);
        counterText = Plain.Text("Counter", top, 24, TextMain).Place(20, 6, 320, 34);
        moneyText = Plain.Text("Money", top, 22, Gold).Place(20, 40, 320, 34);
        hintText = Plain.Text("Hint", top, 22, TextSub, Anchor.Centre).Wrapping().Fill(new(340, 6, 240, 6));
        doneButton = Plain
            .Button("Done", top, ButtonAccent, 26, out _, Loc.GetOr("furn_edit_done", "Готово"))
            .At(Anchor.Right, 16)
            .Size(200, 60);
        rotateButton = SideButton("Rotate", "⟳", 110, 96);
        zoomInButton = SideButton("ZoomIn", "+", 220, 72);
        zoomOutButton = SideButton("ZoomOut", "−", 302, 72);

        contextBar = CreateRect("Context", Node).At(Anchor.Bottom, 0, 354).Size(900, ContextHeight).Node;
        contextBar.Add<Row>(static row => (row.Spacing, row.Align) = (12, Anchor.Centre));
        placeButton = ContextButton("Place", ButtonAccent, out _, Loc.GetOr("furn_edit_place", "Поставить"));
        cancelButton = ContextButton("Cancel", ButtonNeutral, out _, Loc.GetOr("furn_edit_cancel", "Отмена"));
        moveButton = ContextButton("Move", ButtonAccent, out _, Loc.GetOr("furn_edit_move", "Переставить"));
        storeButton = ContextButton("Store", ButtonNeutral, out _, Loc.GetOr("furn_edit_store", "На склад"));
        sellButton = ContextButton("Sell", sellColor, out sellLabel, "");
    }

    private Button SideButton(string name, string sign, float top, float height) =>
        Plain.Button(name, Node, ButtonNeutral, 36, out _, sign).At(Anchor.TopRight, 16, top).Size(96, height);

    private Button ContextButton(string name, Color color, out Label label, string text) =>
        Plain.Button(name, contextBar, color, 24, out label, text).Size(210, 64);
}
