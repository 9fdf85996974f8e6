/*
 * Builds the dialog in which the player chooses a server, and the dot with a line of text that
 * reports the state of the link. ServerChoiceUI and LinkStatusUI receive the elements and run
 * them; nothing here connects. AddNotices puts the LinkNotices component into the scene.
 */
using static Quarnby.Content.Elements;

namespace Quarnby.Content;

/// <summary>The choice of the server, and the line that says how the link is doing.</summary>
internal static class ServerLayout
{
    /// <summary>
    /// Restricts the on-screen letter keys only. What is typed into the field is bound by its own
    /// MaxLength.
    /// </summary>
    private const string AddressLetters = "ABCDEFGHIJKLMNOPQRSTUVWXYZ-.:#1234567890";

    [JoinsGame]
    public static void AddNotices(Scene scene) => scene.Add("LinkNotices").Add<LinkNotices>();

    public static Row Status(float size, Color color)
    {
        var dot = Picture(12, 12, corners: Theme.Corners.Round);
        // Shown just as it is: with tags and grouping off, angle brackets stay visible and a
        // number such as 27015 is not split.
        var text = Text("", size, color).But(static label => (label.UsesTags, label.GroupsDigits) = (false, false));
        return Row(10, dot, text).Named("LinkStatus").With((LinkStatusUI ui) => (ui.dot, ui.text) = (dot, text));
    }

    public static ServerChoiceUI Choice()
    {
        var ui = new Node("ServerChoice").Add<ServerChoiceUI>();
        ui.ownButton = Option("server_choice_own");
        ui.addressButton = Option("server_choice_address");
        ui.noneButton = Option("server_choice_none");
        ui.explanation = Text("", 22).But(static label => (label.Wraps, label.GroupsDigits) = (true, false));
        ui.addressInput = TextInput("server_address_placeholder", 576).But(static field => field.MaxLength = 330);
        ui.letterKeys = LetterKeysLayout.For(ui.addressInput, letters: AddressLetters);
        // Start on the gamepad applies the choice. No keyboard key is bound, so typing an address
        // cannot set it off.
        ui.applyButton = Button(ButtonStyle.Accent, "server_apply").Named("Apply").WithKey(Key.None, Key.GamepadStart);
        var cancel = Button(ButtonStyle.Neutral, "common_cancel").Named("Cancel");
        var options = Column(8, ui.ownButton, ui.addressButton, ui.noneButton);
        var note = Words("server_flat_note", 18, Theme.Text2);
        ui.Around(Dialog(Words("server_title"), note, cancel, ui.applyButton, options, ui.explanation, ui.addressInput, ui.letterKeys));
        return ui;

        static Button Option(string key) => Button(ButtonStyle.Neutral, key, height: 56).Named("Choice_" + key);
    }
}
