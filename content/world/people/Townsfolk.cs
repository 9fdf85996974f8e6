/*
 * Holds the shared looks from which the haunts choose, each a base figure with optional colours,
 * hair and switches for what is worn. Bystanders keeps its templates and mesh tasks by these
 * values, so people with the same look share one template.
 */
namespace Quarnby.Content;

/// <summary>The looks of people without a name.</summary>
internal static class Townsfolk
{
    public static readonly PersonLook Engineer = new("engineer"),
        Driller = new("worker", "shirt #2F7F83, skin #B97F55"),
        Roughneck = new("worker", "shirt #E8692C, bib #3D5166, helmet #F2EEE4") { Moustache = false };
    public static readonly PersonLook Clerk = new("businessman", "suit #6E5F4E, tie #2F7F83") { Belly = 0.5f },
        Boss = new("businessman");
    public static readonly PersonLook Woman = new(
        "engineer",
        "jacket #8A3F4A, stripe #8A3F4A, paper #8A3F4A, pants #3D5166, hair #4A3426",
        "hair_long"
    )
    {
        Helmet = false,
        Glasses = false,
        Width = 0.9f,
    };
    /// <summary>
    /// Must stay below Woman, as static fields are filled from top to bottom. Colours replaces the
    /// whole string, so the colours are all listed again; hair and switches come from Woman.
    /// </summary>
    public static readonly PersonLook Girl = Woman with
    {
        Colours = "jacket #E8A92E, stripe #F2EEE4, paper #E8A92E, pants #55768A, hair #8A5230, skin #D9A27C",
    };
    public static readonly PersonLook Man = new(
        "worker",
        "shirt #7C9142, bib #5A5148, hair #1E1816, glove #8A5A3C, skin #8A5A3C",
        "hair_slick"
    )
    {
        Helmet = false,
        Moustache = false,
    };
    public static readonly PersonLook OldMan = new(
        "worker",
        "shirt #EBDDC0, bib #6F7F80, hair #7B7570, glove #D9A27C, skin #D9A27C",
        "hair_short"
    )
    {
        Helmet = false,
    };
}
