/*
 * Draw renders the picture as a PNG of a given size, and the two files are built around such PNGs:
 * the .ico as a directory followed by the images, the .icns as chunks within a chunk. The
 * picture's path is relative, so the program has to run from the folder that holds content.
 */
#:package Svg.Skia
#:package SkiaSharp
#:package SkiaSharp.NativeAssets.Linux.NoDependencies

// Draws content/pictures/game.svg into the files by which Windows and Macs show the program:
//   dotnet run tools/ProgramIcon/icon.cs src/Game

using System.Buffers.Binary;
using System.Text;
using SkiaSharp;
using Svg.Skia;

var folder = Directory.CreateDirectory(args[0]).FullName;
using var picture = new SKSvg();
picture.Load("content/pictures/game.svg");

int[] sizes = [16, 20, 24, 32, 40, 48, 64, 256];
using (var windows = new BinaryWriter(File.Create(Path.Combine(folder, "Rovlex.ico"))))
{
    windows.Write([0, 0, 1, 0, (byte)sizes.Length, 0]);
    // Images start after the 6-byte header and 16 bytes for each directory entry: 6 + 16 * 8 =
    // 134.
    var at = 6 + 16 * sizes.Length;
    foreach (var size in sizes)
    {
        var length = Draw(size).Length;
        // 256 is written as 0.
        windows.Write([(byte)size, (byte)size, 0, 0, 1, 0, 32, 0]);
        windows.Write(length);
        windows.Write(at);
        at += length;
    }
    // Drawn anew in the same order. The bytes must be as long as those measured above, or the
    // offsets in the directory would miss.
    foreach (var size in sizes)
        windows.Write(Draw(size));
}

(string Name, int Size)[] kinds = [("icp4", 16), ("icp5", 32), ("ic07", 128), ("ic08", 256), ("ic09", 512), ("ic10", 1024)];
var chunks = kinds.SelectMany(kind => Chunk(kind.Name, Draw(kind.Size))).ToArray();
File.WriteAllBytes(Path.Combine(folder, "Rovlex.icns"), Chunk("icns", chunks));

byte[] Draw(int size)
{
    using var bitmap = new SKBitmap(size, size);
    using var canvas = new SKCanvas(bitmap);
    // Scaled by width alone, so the picture has to be square to fill the icon.
    canvas.Scale(size / picture.Picture!.CullRect.Width);
    canvas.DrawPicture(picture.Picture);
    return bitmap.Encode(SKEncodedImageFormat.Png, 100).ToArray();
}

// The length is big-endian and counts the 8 bytes of name and length too. The name must have four
// letters.
static byte[] Chunk(string name, byte[] content)
{
    var length = new byte[4];
    BinaryPrimitives.WriteInt32BigEndian(length, content.Length + 8);
    return [.. Encoding.ASCII.GetBytes(name), .. length, .. content];
}
