/*
 * Copies each picture, scaled to one cell, into a shared pixel buffer, row by row from the top
 * left. A full buffer is written as a numbered image with a text file of names and then reused;
 * Dispose writes a last sheet that is only partly filled.
 */
namespace Quarnby.Staging;

/// <summary>Many pictures side by side, to be judged together. Each full sheet is saved, with a list of what it shows.</summary>
public sealed class ContactSheet(string path, int columns, int rows, int width, int height) : IDisposable
{
    private const int BytesPerPixel = 4;

    private readonly Picture _sheet = new(columns * width, rows * height, new byte[columns * width * rows * height * BytesPerPixel]);
    private readonly List<string> _names = [];
    private int _saved;

    public void Add(string name, Picture picture)
    {
        var left = _names.Count % columns * width;
        // Pixel rows count from the bottom: with 4 columns and 3 rows, the sixth picture goes one
        // cell height up, in the middle row.
        var bottom = (rows - 1 - (_names.Count / columns)) * height;
        var (pixels, line) = (picture.Scaled(width, height).Pixels, width * BytesPerPixel);
        for (var y = 0; y < height; y++)
            Array.Copy(pixels, y * line, _sheet.Pixels, (((bottom + y) * _sheet.Width) + left) * BytesPerPixel, line);
        _names.Add(name);
        if (_names.Count == columns * rows)
            Save();
    }

    public void Dispose()
    {
        if (_names.Count > 0)
            Save();
    }

    private void Save()
    {
        var file = $"{path}-{++_saved}";
        Pictures.Save(file + ".png", _sheet);
        File.WriteAllLines(file + ".txt", _names.Chunk(columns).Select(static row => string.Join(" | ", row)));
        _names.Clear();
        // Otherwise a partly filled next sheet would still show these pictures in its empty cells.
        Array.Clear(_sheet.Pixels);
    }
}
