using static Quarnby.Content.Elements;

namespace Quarnby.Content;

/// <summary>The gamepad's keyboard for a text field; hidden until its window offers it.</summary>
internal static class LetterKeysLayout
{
    private const string Letters = "ABCDEFGHIJKLMNOPQRSTUVWXYZ-_.'1234567890";

    public static LetterKeys For(TextInput field, float padding = 0, string letters = Letters)
    {
        Button[] buttons = [.. letters.Select(static letter => Letter(letter.ToString()))];
        var space = Button(ButtonStyle.Neutral, "menu_key_space", height: 52).Grow().WithKey(Key.None, Key.GamepadNorth);
        var erase = Button(ButtonStyle.Neutral, "menu_key_erase", height: 52).Grow().WithKey(Key.None, Key.GamepadWest);
        erase.Add<ClicksWhileHeld>();
        var keys = Column(14, Grid(10, 52.2f, 52, 6, buttons).With(static (GoesRound _) => { }), Row(6, space, erase))
            .Padded(padding)
            .Named("LetterKeys")
            .Hidden()
            .Add<LetterKeys>();
        (keys.field, keys.letters) = (field, buttons);
        (keys.space, keys.erase) = (space, erase);
        return keys;

        static Button Letter(string text) => Pressable(Area(Amount(text, 22).Centred().Fill()), ButtonStyle.Neutral, Theme.Corners.Tile);
    }
}
