/*
 * Maps the id of each rival company to the look from which its portrait is made. Three base looks
 * hold shared traits, and entries either copy one of them with changes or start from a figure of
 * their own.
 */
namespace Quarnby.Content;

/// <summary>The chiefs of the rival companies, each with something in the colour of the brand.</summary>
internal static class RivalLooks
{
    /// <summary>
    /// Static fields are set from top to bottom, so Suit must come before Lady, and all three
    /// before ById. Lady has no moustache because Suit has none.
    /// </summary>
    private static readonly PersonLook Suit = new("businessman") { Moustache = false },
        Lady = Suit with { Hair = "hair_long", Width = 0.85f, Belly = 0.3f },
        Hand = new("worker", Hair: "hair_slick") { Helmet = false };

    /// <summary>
    /// Rivals looks up the profile's id here when a portrait is asked for, so a rival without an
    /// entry throws only then, not while the profiles are made.
    /// </summary>
    public static readonly Dictionary<string, PersonLook> ById = new()
    {
        ["orvane"] = Lady with { Colours = "skin #E8C0A2, hair #D5D3CE, suit #1C1D21, lapel #C9A227, tie #F2EEE4" },
        ["dustwell"] = Hand with { Colours = "skin #D9A27C, hair #7A4A26, shirt #D8C9A3, bib #B5793F", Beard = true },
        ["jackal"] = Lady with { Colours = "skin #D0946C, hair #1E1816, suit #D9483B, lapel #2A2D33, tie #2A2D33" },
        ["kettle"] = Hand with
        {
            Colours = "skin #E2A588, hair #A8522A, shirt #8FA3AD, bib #3D4650",
            Hair = "hair_short",
            Moustache = true,
        },
        ["saltwind"] = new("engineer", "skin #D0A070, hair #1E1816, jacket #2F7F8A, helmet #4FB3BF", "hair_long") { Width = 0.9f },
        ["seventh"] = new("businessman_ranch", "skin #B97F55, hair #1E1816, suit #F08A24, lapel #8A4A14"),
        ["velmar"] = Lady with { Colours = "skin #E2B08C, hair #D2AC62, suit #9A62C9, lapel #74449E, tie #F2EEE4", Glasses = true },
        ["northbeam"] = new("engineer_polar", "skin #E2B08C, hair #D2AC62, jacket #3F7FD1") { Beard = true, Glasses = false },
        ["mirage"] = new("sheikh", "cloak #2FA37A"),
        ["blazko"] = Suit with
        {
            Colours = "skin #8A5A3C, hair #F0D060, suit #E0568A, lapel #F2EEE4, tie #2A2D33",
            Glasses = true,
            Belly = 0.4f,
        },
        ["ironmoor"] = Suit with
        {
            Colours = "skin #D9A27C, hair #2A2522, suit #6B7785, lapel #4A535E, tie #8A1F1F",
            Hair = "hair_slick",
            Width = 1.1f,
        },
    };
}
