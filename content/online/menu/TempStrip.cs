namespace Quarnby.Content;

internal static class SkinCards { public static Component Strip(out SkinStripUI s) => s = Elements.Area().Height(208).Add<SkinStripUI>(); }
