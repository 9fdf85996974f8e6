using static Quarnby.Content.Elements;

namespace Quarnby.Content;

/// <summary>The names of the districts on the full map. They keep their size, and give way at the viewport's edge.</summary>
internal sealed class DistrictNames : Component
{
    /// <summary>Each on ground that no badge needs.</summary>
    private static readonly (string Key, float X, float Z)[] Districts =
    [
        ("map_district_base", 1570, 368),
        ("map_district_old_field", 1130, 296),
        ("map_district_refinery", 826, 556),
        ("map_district_port", 722, 748),
        ("map_district_town", 610, 148),
        ("map_district_market", 440, 545),
        ("map_district_north_field", 1560, 580),
        ("map_district_forest_field", 1560, 92),
        ("map_district_hills", 1080, -300),
        ("map_district_farms", 960, 130),
        ("map_district_salt_flat", 405, -75),
        ("map_district_cape", 172, 712),
    ];

    public FullMapPanelUI Map = null!;

    private Label[] _labels = [];

    protected override void Created()
    {
        _labels = [.. Districts.Select(static district => Name(district.Key))];
        Node.Rect.Holding(_labels);
    }

    protected override void LateFrame()
    {
        var view = Map.viewportRect.ScreenArea;
        for (var i = 0; i < _labels.Length; i++)
        {
            var rect = _labels[i].Rect;
            rect.Position = Map.ToMap(new(Districts[i].X, 0, Districts[i].Z));
            rect.Scale = new(1 / Map.Zoom);
            _labels[i].IsEnabled = view.Contains(rect.ScreenArea.Min) && view.Contains(rect.ScreenArea.Max);
        }
    }

    private static Label Name(string key) =>
        Words(key, 22, Color.Hex("#3A3A33"), FontWeight.Bold)
            .At(Anchor.Centre)
            .But(static label => (label.OutlineWidth, label.OutlineColor, label.CatchesTaps) = (2, Color.Hex("#F4EFDD"), false));
}
