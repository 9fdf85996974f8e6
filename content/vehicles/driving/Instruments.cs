/*
 * Builds the instrument card and wires it to the components that keep it current. Cluster puts the
 * dial at the left and gear, lights, fuel, cargo, nitrous and lamps at the right, then gives the
 * labels, icons and bars to a Veltra_UIManager, which it also returns for DrivingScreen to
 * complete. Needle, coloured line, red zone and figures are computed separately from Sweep and
 * RedLine, so they agree only as long as each uses those constants. Angles start at 120 degrees
 * left of the top and run clockwise.
 */
using System.Globalization;
using static Quarnby.Content.Elements;

namespace Quarnby.Content;

/// <summary>The driver's instruments in the lower left corner.</summary>
internal static class Instruments
{
    /// <summary>
    /// Public because DrivingScreen places the gear controls beside the card. It holds the dial up
    /// to 22 + 236 = 258 and the right column from 472 - 24 - 168 = 280.
    /// </summary>
    public const float Width = 472;
    private const float Height = 280;

    // The dial covers the upper two thirds of a circle.
    private const float Radius = 118,
        LineWidth = 10,
        Sweep = 240,
        RedLine = 7,
        RedFrom = 6;

    /// <summary>
    /// The manager is found on the finished card, so screen can only be set after the chain below
    /// has added it.
    /// </summary>
    public static Rectangle Cluster(out Veltra_UIManager screen)
    {
        var dial = Dial(out var speed, out var unit, out var needle);
        var gear = Text("1", 40, weight: FontWeight.Bold).Centred();
        var gearBox = Row(0, gear).Aligned(Anchor.Centre).Size(68, 68).On(Theme.Neutral, Theme.Corners.Tile);
        var (fuelIcon, fuelText) = (Icon("fuel", 24), Text("", 20, weight: FontWeight.Bold));
        var fuel = Bar(10, Theme.Text, out var level, Theme.BarTrackOverWorld);
        var (left, headlight, rightward) = (Icon("arrow_left", 24), Icon("headlight", 24), Icon("arrow_right", 24));
        // Without a bottle there is nothing to see of it.
        var bottle = Bar(6, Theme.Progress, out var nitrous, Color.Clear);
        var right = Column(
                12,
                Row(14, gearBox, Column(6, Words("hud_gear", 18, Theme.Text2OverWorld), Row(6, left, headlight, rightward))),
                Column(6, Row(10, fuelIcon, fuelText), fuel)
                    .With(
                        (CarFuelUI ui) =>
                        {
                            ui.fuelText = fuelText;
                            ui.fuelBar = level;
                            ui.fuelIcon = fuelIcon;
                            ui.lowFuelColor = Theme.Warning;
                        }
                    ),
                Cargo(),
                bottle,
                Row(8, Lamp("ABS", out var abs), Lamp("ESP", out var esp), Lamp("TCS", out var tcs))
            )
            .Width(168)
            .At(Anchor.Right, 24);
        var cluster = Area(dial, right)
            .Size(Width, Height)
            .At(Anchor.BottomLeft, Theme.ScreenEdge, Theme.ScreenEdge)
            .Named("Instruments")
            .OnGlass(Theme.Corners.Card, Theme.HudButton)
            .With(static (Veltra_UI_Drag _) => { })
            .PaintedApart()
            .With(
                (Veltra_UIManager ui) =>
                {
                    (ui.speedText, ui.speedUnitText, ui.gearText) = (speed, unit, gear);
                    (ui.ABS, ui.ESP, ui.TCS) = (abs, esp, tcs);
                    ui.left = left;
                    ui.headlights = headlight;
                    ui.right = rightward;
                    ui.NOS = nitrous;
                    // Degrees per turn a minute: -240 / 7000 is about -0.034, so 3500 turns the
                    // needle 120 degrees clockwise from its rest, which is straight up.
                    ui.speedometer = new() { needle = needle.Node, multiplierRotation = -Sweep / (RedLine * 1000) };
                }
            );
        screen = cluster.Get<Veltra_UIManager>()!;
        return cluster;
    }

    private static Column Cargo()
    {
        var (icon, count) = (Icon("barrel", 24), Text("", 20, weight: FontWeight.Bold).Named("CargoCount"));
        var full = Words("hud_cargo_full", 16, Theme.Warning, FontWeight.SemiBold);
        var gauge = Column(6, Row(8, icon, count, Space(), full), Bar(10, Theme.Text, out var level, Theme.BarTrackOverWorld));
        // CarCargoUI sits on an outer column and not on the gauge it is given, so the gauge can be
        // switched off without switching off the component.
        return Column(0, gauge)
            .With(
                (CarCargoUI ui) =>
                {
                    (ui.Gauge, ui.FullMark, ui.FullColor) = (gauge.Node, full.Node, Theme.Warning);
                    (ui.Count, ui.Icon, ui.Bar) = (count, icon, level);
                }
            );
    }

    private static Rectangle Dial(out Label speed, out Label unit, out Rectangle needle)
    {
        // Two thirds. Arcs are filled by shares of the full circle while their starts are in
        // degrees, so both units occur below.
        const float share = Sweep / 360;
        var track = Arc(Theme.BarTrackOverWorld, 0, share);
        // Starts at 6 / 7 * 240 = 205.7 degrees and covers the last seventh of the sweep, about 34
        // degrees.
        var red = Arc(Theme.Attention, RedFrom / RedLine * Sweep, share * (1 - (RedFrom / RedLine)));
        // Starts empty and is filled by EngineDial: at 3500 turns a third of the circle, 120
        // degrees, which is where the needle stands then.
        var line = Arc(Theme.Progress, 0, 0).With(static (EngineDial d) => d.ShareOfTurn = share / (RedLine * 1000));
        var pointer = Picture(5, 34, Theme.Text, Theme.Corners.Round).At(Anchor.Top, 0, -6);
        // The area is as large as the dial and the pointer hangs at its top, so turning the area
        // carries the pointer round the rim.
        needle = Area(pointer).Size(2 * Radius, 2 * Radius).At(Anchor.Centre).Named("Needle");
        // The rest position at 0, lower left. The manager's multiplier is negative and counts from
        // here.
        needle.Angle = Sweep / 2;
        speed = Text("0", 72, weight: FontWeight.Bold).Centred().At(Anchor.Centre, 0, -4);
        unit = Text("", 20, Theme.Text2OverWorld, FontWeight.SemiBold).Centred().At(Anchor.Centre, 0, -50);
        var dial = Area(track, red, line, needle, speed, unit, Words("hud_rpm", 16, Theme.Text2OverWorld).At(Anchor.Bottom, 0, 2));
        // Eight figures, 0 to 7, with RedLine included.
        for (var thousand = 0; thousand <= RedLine; thousand++)
            dial.Holding(Mark(thousand));
        return dial.Size(2 * Radius, 2 * Radius).At(Anchor.TopLeft, 22, 24);
    }

    /// <summary>
    /// Here from is in degrees clockwise from the zero of the dial, and share is a part of the full
    /// circle. A positive angle turns to the left, hence the subtraction.
    /// </summary>
    private static Image Arc(Color color, float from, float share) =>
        TimeRing(Radius, LineWidth, color).At(Anchor.Centre).But(arc => (arc.FillAmount, arc.Rect.Angle) = (share, (Sweep / 2) - from));

    private static Label Mark(int thousand)
    {
        // RedLine is a float, so the division keeps its fraction. 0 gives -120 degrees, 7 gives
        // 120 and 3 about -17.
        var angle = ((thousand / RedLine * Sweep) - (Sweep / 2)) * Maths.ToRadians;
        var mark = Text(thousand.ToString(CultureInfo.InvariantCulture), 16, Theme.Text2OverWorld, FontWeight.SemiBold).At(Anchor.Centre);
        // Sine for x and cosine for y make the angle count clockwise from the top. The figures
        // stand 30 inside the rim, at a radius of 88.
        mark.Rect.Position = new Vector2(MathF.Sin(angle), MathF.Cos(angle)) * (Radius - 30);
        return mark;
    }

    private static Row Lamp(string name, out Image lamp)
    {
        var row = Row(0, Text(name, 16, Color.Hex("#7C848E"), FontWeight.Bold))
            .Aligned(Anchor.Centre)
            .Size(50, 26)
            .On(
                Color.Clear,
                Theme.Corners.KeyCap,
                static ground => (ground.BorderWidth, ground.BorderColor, ground.CatchesTaps) = (1, Theme.FineLine, false)
            );
        // The lamp is the ground behind the letters, so it can be fetched only after On. It is
        // clear until something colours it.
        lamp = row.Get<Image>()!;
        return row;
    }
}
