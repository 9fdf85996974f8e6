/*
 * Recipes give these names as text, so renaming one changes what FilterRecipe accepts.
 */
namespace Quarnby.Engine;

internal enum FilterKind
{
    LowPass,
    HighPass,
    BandPass,
    Bell,
    LowShelf,
    HighShelf,
}
