using static Quarnby.Content.Elements;

namespace Quarnby.Content;

/// <summary>What the pages of the management window are made of.</summary>
internal static class ManagementPaper
{
    public static readonly Color InkBusy = Color.Hex("#3B6A9E"),
        Track = Color.Black.WithAlpha(0.1f);

    public static Label Heading(string text = "") => Text(text, 28, Theme.Ink, FontWeight.Bold);

    public static Label Name(float size = 22) => Text("", size, Theme.Ink, FontWeight.Bold);

    public static Label Detail(float size = 17) => Text("", size, Theme.Ink2);

    public static Label Status(float size = 18) => Text("", size, Theme.Ink, FontWeight.SemiBold);

    /// <summary>A window's title that the rules write.</summary>
    public static Label Untranslated(Label title) => title.But(static label => label.Get<LocalizedText>()!.IsEnabled = false);

    /// <summary>The rules give it its words, in one line or two.</summary>
    public static Button Action(string name, out Label text, float height = 68, ButtonStyle style = ButtonStyle.Go, float size = 20)
    {
        text = Text("", size, Theme.Ink, FontWeight.SemiBold).Wrapping(2).Centred().Fill(new(8, 2));
        (text.HeightAlign, text.LineHeight) = (TextHeightAlign.Middle, 1.2f);
        return Pressable(Area(text).Height(height).Named(name), style);
    }

    public static Button Action(string name, string key, string? icon, ButtonStyle style = ButtonStyle.Go, float height = 56) =>
        VehiclePaper.PaperButton(name, icon, out var text, style, height).But(_ => LocalizedText.Attach(text, key));

    /// <summary>Whatever can be done is green; what can't is grey.</summary>
    public static void ColorButtons(ManagementRowUI row)
    {
        row.primaryButtonColor = row.goButtonColor = Theme.Go;
        row.idleButtonColor = Theme.Idle;
        row.lightLabelColor = Theme.Ink;
    }

    /// <summary>Words over a bar. All in a row are of one width.</summary>
    public static Column Meter(out Label text, out Image fill) =>
        Column(3, Text("", 16, Theme.Ink).Out(out text), Bar(8, InkBusy, out fill, Track)).Width(0).Grow();

    public static Rectangle Portrait(float size, out Image picture)
    {
        return StaffPaper.Portrait(size * 0.95f, out picture, Theme.Corners.Tile).Size(size, size);
    }

    public static Rectangle Photo(float width, float height, out Image picture)
    {
        var frame = VehiclePaper.Photo(out picture).Size(width, height);
        frame.Get<Image>()!.Corners = Theme.Corners.Tile;
        picture.Fill(6);
        return frame;
    }

    /// <summary>Dark, so that goods keep their colours.</summary>
    public static Row Price(out CostChipsRowUI chips)
    {
        var row = CostChips(out chips);
        foreach (var chip in row.Node.GetAllInChildren<ResourceCostChipUI>(evenInactive: true))
            chip.Get<Image>()!.Color = Theme.TabOff;
        chips.messageText!.Color = Theme.Ink2;
        return row;
    }
}
