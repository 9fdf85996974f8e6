/*
 * Holds the layers that LayerSynth sums for one note; its hold is added to Length, in seconds.
 */
namespace Quarnby.Engine;

internal sealed class InstrumentRecipe
{
    public float Length { get; init; }
    public required LayerRecipe[] Layers { get; init; }
}
