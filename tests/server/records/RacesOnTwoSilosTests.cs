namespace Quarnby.Tests;

/// <summary>The same races, with the rivals on two servers whose transactions really run side by side.</summary>
public sealed class RacesOnTwoSilosTests() : RaceTests(SharedDatabases.TwoSilos());
