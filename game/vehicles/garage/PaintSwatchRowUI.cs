/*
 * Builds a row of paint buttons, one for each index of VehiclePaint, and marks the chosen one with
 * a frame and a larger scale. Build has to come first, since it creates the swatches; calling it
 * again keeps them and only replaces the handler and the choice. A tap goes through Choose, which
 * marks the swatch and then tells the handler, whereas SetSelected only marks.
 */
namespace Quarnby;

/// <summary>The colours of <see cref="VehiclePaint"/> in a row, one of them chosen.</summary>
public sealed class PaintSwatchRowUI : Component
{
    private const float OutlineWidth = 4,
        Corners = 12;

    public float swatchSize = 64,
        spacing = 10;
    public Color selectedOutlineColor = new(1, 0.85f, 0.2f);
    public float selectedScale = 1.12f;

    /// <summary>
    /// The position in the list is the paint index, so the order must not change.
    /// </summary>
    private readonly List<Image> _swatches = [];
    private Action<int>? _onSelected;

    /// <summary>−1 before the row is built.</summary>
    public int SelectedIndex { get; private set; } = -1;

    public void Build(Action<int>? onSelected, int selectedIndex)
    {
        _onSelected = onSelected;
        if (_swatches.Count == 0)
            AddSwatches();
        SetSelected(selectedIndex);
    }

    /// <summary>The first swatch shows the model's own paint, where that is known.</summary>
    public void ShowFactoryColorOf(VehicleData? model) =>
        _swatches[VehiclePaint.FactoryIndex].Color = model?.factoryColor ?? VehiclePaint.SwatchColor(VehiclePaint.FactoryIndex);

    /// <summary>Without telling anybody.</summary>
    public void SetSelected(int index)
    {
        // An index that is not in the palette, such as one from an unknown paint, falls back to
        // the factory colour.
        SelectedIndex = VehiclePaint.IsValidIndex(index) ? index : VehiclePaint.FactoryIndex;
        for (var i = 0; i < _swatches.Count; i++)
        {
            _swatches[i].FrameWidth = i == SelectedIndex ? OutlineWidth : 0;
            _swatches[i].Rect.Scale = new(i == SelectedIndex ? selectedScale : 1);
        }
    }

    private void AddSwatches()
    {
        // A layout already set up on the node is kept; a row is added only where there is none.
        if (Get<Layout>() is null)
            Add<Row>(row => (row.Spacing, row.Align) = (spacing, Anchor.Left));
        for (var i = 0; i < VehiclePaint.Count; i++)
        {
            // Each handler needs its own copy. The loop variable is shared by the lambdas, so
            // every tap would otherwise report VehiclePaint.Count.
            var index = i;
            var swatch = new Node($"Swatch_{i}", Node)
                .Add<Image>(image =>
                {
                    image.Color = VehiclePaint.SwatchColor(index);
                    image.Corners = Corners;
                    image.FrameColor = selectedOutlineColor;
                })
                .Size(swatchSize, swatchSize);
            swatch.Add<Button>(button => Listen(button.Clicked, () => Choose(index)));
            _swatches.Add(swatch);
        }
    }

    private void Choose(int index)
    {
        SetSelected(index);
        _onSelected?.Invoke(index);
    }
}
