/*
 * Holds one look for each candidate's id, built from a base figure, a skin, a hair colour and the
 * colours of the clothes. The bases set the shape, such as hair style, beard, width and belly; In
 * writes the colours into a copy, and a further change after it adds what that person needs
 * besides. The bases themselves stay as they are, so many entries can start from one.
 */
namespace Quarnby.Content;

/// <summary>A look for each candidate that no other has: helmets for landmen, dungarees for drivers, suits for the rest.</summary>
internal static class CandidateLooks
{
    /// <summary>
    /// Each tone carries the word skin before its colour, because In joins the strings as they are.
    /// A bare colour would stand in the list without the name of its part.
    /// </summary>
    private const string Fair = "skin #E2B08C",
        Light = "skin #D9A27C",
        Tanned = "skin #D0946C",
        Brown = "skin #B97F55",
        Dark = "skin #8A5A3C";
    /// <summary>
    /// Passed to In after the skin; both are plain strings, so the compiler does not notice a swap.
    /// </summary>
    private const string Black = "hair #1E1816",
        Chestnut = "hair #4A3426",
        Red = "hair #A8522A",
        Blond = "hair #D2AC62",
        Grey = "hair #8B8680";

    /// <summary>
    /// A base may copy another, and static fields are set from top to bottom, so it must stand
    /// below the one it copies and above ById. Traits run down the chain: Bald is Uncle with short
    /// hair, so it has Uncle's moustache as well, and Lady replaces Suit's belly of 0.4 with 0.3.
    /// </summary>
    private static readonly PersonLook Engineer = new("engineer"),
        Suit = new("businessman") { Moustache = false, Belly = 0.4f },
        Lady = Suit with { Hair = "hair_long", Width = 0.85f, Belly = 0.3f },
        Lad = new("worker", Hair: "hair_slick") { Helmet = false, Moustache = false },
        Lass = Lad with { Hair = "hair_long", Width = 0.85f },
        Uncle = Lad with { Moustache = true },
        Bearded = Lad with { Beard = true },
        Bald = Uncle with { Hair = "hair_short" };

    /// <summary>
    /// An id written twice would neither fail to compile nor throw: the later entry would replace
    /// the earlier one.
    /// </summary>
    public static readonly Dictionary<string, PersonLook> ById = new()
    {
        ["landman_01"] = Engineer.In(Tanned, Black, "jacket #C8642C, tie #2B3A4A") with { Glasses = false, Moustache = true },
        ["landman_02"] = Engineer.In(Fair, Red, "jacket #3D5F8F, helmet #F0B92E") with
        {
            Hair = "hair_long",
            Glasses = false,
            Width = 0.9f,
        },
        ["landman_03"] = Engineer.In(Light, Grey, "jacket #55703C, tie #8A3F4A") with { Beard = true },

        ["financier_01"] = Lady.In(Fair, Chestnut, "suit #5E6F8A, lapel #4C5B73, tie #F2EEE4") with
        {
            Glasses = true,
        },
        ["financier_02"] = Suit.In(Tanned, Chestnut, "suit #6E5238, lapel #59412C, tie #E8A92E") with
        {
            Hair = "hair_short",
            Moustache = true,
        },
        ["financier_03"] = Suit.In(Brown, Black, "suit #3E4A45, lapel #303A36, tie #6FB08C"),
        ["financier_04"] = Lady.In(Fair, Grey, "suit #6A3F63, lapel #553250, tie #E0B040") with { Glasses = true },
        ["financier_05"] = Suit.In(Light, Black, "suit #2A2D33, lapel #1F2126, tie #B9BEC2") with { Beard = true, Glasses = true },
        ["financier_06"] = Lady.In(Dark, Black, "suit #E6DFCE, lapel #CFC6B0, tie #1F2633"),

        ["sales_01"] = Suit.In(Fair, Red, "suit #6F93B5, lapel #5B7C9C, tie #E8692C"),
        ["sales_02"] = Lady.In(Light, Blond, "suit #B5483E, lapel #983A32, tie #F2EEE4"),
        ["sales_03"] = Suit.In(Dark, Grey, "suit #7A7F88, lapel #646972, tie #7B4FA0") with { Beard = true, Glasses = true },
        ["sales_04"] = Lady.In(Tanned, Black, "suit #1F6B5A, lapel #185546, tie #E0B040"),

        ["driver_01"] = Lad.In(Fair, Blond, "shirt #6FA8C9, bib #3D5166"),
        ["driver_02"] = Uncle.In(Brown, Black, "shirt #C9B27A, bib #5A5148"),
        ["driver_03"] = Lass.In(Fair, Chestnut, "shirt #E8C23E, bib #35508A"),
        ["driver_04"] = Bald.In(Light, Grey, "shirt #8A3F4A, bib #4A4F55"),
        ["driver_05"] = Lad.In(Light, Red, "shirt #7C9142, bib #6B4A30"),
        ["driver_06"] = Lass.In(Brown, Black, "shirt #C8452F, bib #2F4A3F"),
        ["driver_07"] = Bearded.In(Fair, Red, "shirt #3F5A3A, bib #2B2D31"),
        ["driver_08"] = Bald.In(Dark, Black, "shirt #8C97A1, bib #B5562A"),
        ["driver_09"] = Lass.In(Fair, Blond, "shirt #F2EEE4, bib #B5382E"),
        ["driver_10"] = Lad.In(Tanned, Chestnut, "shirt #7B5FA8, bib #44607A") with { Glasses = true },
        ["driver_11"] = Uncle.In(Tanned, Chestnut, "shirt #F0B92E, bib #2B2D31"),
        ["driver_12"] = Lass.In(Light, Red, "shirt #4F9A6A, bib #7A6A55"),
        ["driver_13"] = Bearded.In(Tanned, Grey, "shirt #2F4468, bib #8C7C66"),
        ["driver_14"] = Lad.In(Brown, Black, "shirt #E8692C, bib #E6DFCE"),
        ["driver_city"] = Lass.In(Tanned, Black, "shirt #E0B040, bib #2F8386"),
    };

    /// <summary>
    /// Replaces the whole list of colours and keeps the other traits. For driver_01 the list
    /// becomes "skin #E2B08C, hair #D2AC62, shirt #6FA8C9, bib #3D5166".
    /// </summary>
    private static PersonLook In(this PersonLook look, string skin, string hair, string clothes) =>
        look with
        {
            Colours = $"{skin}, {hair}, {clothes}",
        };
}
