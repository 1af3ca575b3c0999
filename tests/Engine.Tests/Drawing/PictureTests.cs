using SkiaSharp;

namespace Vantorial.Engine.Tests.Drawing;

public sealed class PictureTests : IDisposable
{
    private const string Drawing =
        """<svg xmlns="http://www.w3.org/2000/svg" width="20" height="10" viewBox="0 0 20 10"><rect width="10" height="10" fill="#ff0000"/></svg>""";

    private readonly string _folder = Directory.CreateTempSubdirectory("vantorial").FullName;

    [Fact]
    public void A_picture_is_rendered_once_for_similar_sizes()
    {
        using var picture = Picture.FromSvg(Drawing);
        var small = picture.At(2);
        Assert.Equal((40, 20), (small.Image.Width, small.Image.Height));
        Assert.Same(small.Image, picture.At(1.5f).Image);
        Assert.Same(small.Image, picture.At(2).Image);
        Assert.Equal(100, picture.At(5).Image.Width);
        Assert.Same(small.Image, picture.At(2).Image);
    }

    [Theory]
    [InlineData("20", 40, 800)]
    [InlineData("20", 500, 1024)]
    [InlineData("600", 4, 2400)]
    [InlineData("2000", 4, 4096)]
    public void Enlarged_pictures_get_fewer_pixels_than_large_ones(string width, float pixelsPerUnit, int pixels)
    {
        using var picture = Picture.FromSvg(Drawing.Replace("width=\"20\"", $"width=\"{width}\"", StringComparison.Ordinal));
        Assert.Equal(pixels, picture.At(pixelsPerUnit).Image.Width);
    }

    /// <summary>Drawing programs write them in several units.</summary>
    [Theory]
    [InlineData("20", "10", 20)]
    [InlineData("20mm", "10mm", 20)]
    [InlineData("100%", "100%", 20)]
    [InlineData("40px", "20px", 40)]
    public void A_drawing_fills_its_picture_whatever_the_unit_of_its_size(string width, string height, int pixels)
    {
        var drawing = Drawing.Replace("width=\"20\" height=\"10\"", $"width=\"{width}\" height=\"{height}\"", StringComparison.Ordinal);
        using var picture = Picture.FromSvg(drawing);
        using var shown = picture.At(1).Image.PeekPixels();
        Assert.Equal((pixels, SKColors.Red, SKColors.Empty),
            (shown.Width, shown.GetPixelColor(pixels / 2 - 2, pixels / 2 - 2), shown.GetPixelColor(pixels / 2 + 1, pixels / 2 - 2)));
    }

    [Theory]
    [InlineData("<image width='9' height='9' href='URL'/>")]
    [InlineData("<use href='URL#a'/>")]
    [InlineData("<filter id='f'><feImage href='URL'/></filter><rect width='9' height='9' filter='url(#f)'/>")]
    [InlineData("<style>@font-face { font-family: q; src: url(URL.ttf) } text { font-family: q }</style><text y='9'>a</text>")]
    [InlineData("<rect width='9' height='9'><animateMotion dur='1s'><mpath href='URL#a'/></animateMotion></rect>")]
    public void Drawings_and_figures_load_nothing_from_other_addresses(string element)
    {
        const string joints = """{"bones": [{"name": "root", "x": 0, "y": 0}], "parts": [{"name": "body", "bone": "root"}], "animations": {}}""";
        Action<string>[] readers = [static drawing => Picture.FromSvg(drawing).At(1), static drawing => _ = new FigureData(joints, drawing)];
        foreach (var read in readers)
        {
            using var server = SingleResponseServer.Text("HTTP/1.1 404 Not Found\r\nContent-Length: 0\r\n\r\n");
            var body = element.Replace("URL", $"{server.Address}", StringComparison.Ordinal);
            read($"<svg xmlns='http://www.w3.org/2000/svg' width='20' height='20' viewBox='0 0 20 20'><g id='body'>{body}</g></svg>");
            Assert.False(SpinWait.SpinUntil(() => server.Asked.IsCompleted, 50));
        }
    }

    [Fact]
    public void A_drawing_shows_embedded_pictures_but_no_other_files()
    {
        using var red = SKSurface.Create(new SKImageInfo(4, 4));
        red.Canvas.Clear(SKColors.Red);
        var (file, bytes) = (Path.Combine(_folder, "red.png"), red.Snapshot().Encode().ToArray());
        File.WriteAllBytes(file, bytes);
        Assert.Equal(SKColors.Red, ColorOf($"data:image/png;base64,{Convert.ToBase64String(bytes)}"));
        Assert.NotEqual(SKColors.Red, ColorOf(new Uri(file).AbsoluteUri));

        static SKColor ColorOf(string address)
        {
            var image = $"<image width='4' height='4' href='{address}'/>";
            using var picture = Picture.FromSvg($"<svg xmlns='http://www.w3.org/2000/svg' width='4' height='4'>{image}</svg>");
            using var pixels = picture.At(1).Image.PeekPixels();
            return pixels.GetPixelColor(2, 2);
        }
    }

    /// <summary>They would exceed the stack, or take minutes.</summary>
    [Fact]
    public void Drawings_with_too_many_nested_or_repeated_elements_are_refused()
    {
        using var world = new World(new ManualTime());
        var assets = new Assets(_folder, world.Service<Assets>());
        string[] drawings =
        [
            Nest("<g>", "</g>"),
            Chain("<use id='i{0}' href='#i{1}'/>"),
            Chain("<mask id='i{0}'><g mask='url(#i{1})'/></mask>") + "<g mask='url(#i9999)'/>",
            Chain("<clipPath id='i{0}' style='opacity: 1; clip-path: url(#i{1})'/>") + "<g clip-path='url(#i9999)'/>",
            Chain("<mask id='i{0}'><g mask='URL( \"#i{1}\" )'/></mask>") + "<g mask='url(#i9999)'/>",
            Chain("<pattern xml:id='i{0}'><path d='M0 0h4v4z' fill='url( #%69{1})'/></pattern>") + "<path d='M0 0h4v4z' fill='url(#i9999)'/>",
            Chain("<switch id='i{0}'><use href=' #i{1}'/></switch>"),
            $"<filter id='f'>{Nest("<feOffset/>", "")}</filter><g filter='url(#f)'/>",
            $"<style>{Nest("@media all {", "}")}</style>",
            $"<style>{Chain("#g{0}{{mask: url(#i{1})}} ")}</style>{Chain("<mask id='i{0}'><g id='g{0}'/></mask>")}<g mask='url(#i9999)'/>",
            $"<style>{Chain("#g{0}{{mask: url(#i{1})}} ", 200)}</style>{Chain("<mask id='i{0}'><g id='g{0}'/></mask>", 200)}<g mask='url(#i199)'/>",
            string.Concat(Enumerable.Range(0, 6).Select(static i => $"<g id='i{i}'>{string.Concat(Enumerable.Repeat($"<use href='#i{i - 1}'/>", 10))}</g>")),
        ];
        Directory.CreateDirectory(Path.Combine(_folder, "pictures"));
        foreach (var (i, drawing) in drawings.Index())
        {
            File.WriteAllText(Path.Combine(_folder, $"pictures/{i}.svg"), $"<svg xmlns='http://www.w3.org/2000/svg' width='4' height='4'>{drawing}</svg>");
            using var picture = PictureFiles.Read(assets, $"pictures/{i}", new(null));
            var message = Assert.Throws<BrokenFileException>(() => picture.At(1)).Message;
            Assert.Matches($"^pictures/{i}.svg:1: the drawing has .*more than (100|500|100000) ", message);
        }

        static string Nest(string start, string end) => string.Concat(Enumerable.Repeat(start, 10_000).Concat(Enumerable.Repeat(end, 10_000)));
        static string Chain(string element, int length = 10_000) =>
            string.Concat(Enumerable.Range(0, length).Select(i => string.Format(null, element, i, i - 1)));
    }

    [Theory]
    [InlineData("<mask style='id: moon'/>")]
    [InlineData("<style>.moon { fill: red; href: '#moon' }</style>")]
    public void Styles_can_not_set_ids_or_links(string element) =>
        Assert.Throws<BrokenFileException>(() => Picture.FromSvg($"<svg xmlns='http://www.w3.org/2000/svg' width='4' height='4'>{element}</svg>").At(1));

    [Fact]
    public void Drawings_can_clip_many_shapes_by_their_style_sheet()
    {
        var rules = Repeat(".s{0} {{ clip-path: url(#c{0}) }}");
        var shapes = Repeat("<clipPath id='c{0}'><path d='M0 0h4v4z'/></clipPath><path class='s{0}' d='M0 0h4v4z'/>");
        using var picture = Picture.FromSvg($"<svg xmlns='http://www.w3.org/2000/svg' width='4' height='4'><style>{rules}</style>{shapes}</svg>");
        Assert.Equal(4, picture.At(1).Image.Width);

        static string Repeat(string part) => string.Concat(Enumerable.Range(0, 160).Select(i => string.Format(null, part, i)));
    }

    [Theory]
    [InlineData("<a href='#'>{0}</a>")]
    [InlineData("<g id='top'><a href='#top'>{0}</a></g>")]
    [InlineData("<linearGradient id='moon'/><g id='moon' fill='url(#moon)'>{0}</g>")]
    [InlineData("<g id='fff' style='fill: #fff; stroke: url(#fff)'>{0}</g>")]
    [InlineData("<g id='star'>{0}</g><g xmlns:layer='layer' layer:id='star 2'><use href='#star'/></g>")]
    public void Drawings_can_have_links_and_repeat_names(string elements)
    {
        var path = string.Format(null, elements, "<path d='M0 0h4v4z'/>");
        using var picture = Picture.FromSvg($"<svg xmlns='http://www.w3.org/2000/svg' width='4' height='4'>{path}</svg>");
        Assert.Equal(4, picture.At(1).Image.Width);
    }

    [Fact]
    public void Prepared_pictures_are_rendered_in_the_size_that_is_shown()
    {
        using var world = new World(new ManualTime());
        using var picture = Picture.FromSvg(Drawing);
        var preparing = world.Service<PicturePreparation>().Render([new(picture, 3), new(picture, 3)]);
        Assert.True(preparing.MoveNext());
        Assert.True(SpinWait.SpinUntil(() => !((IWait)preparing.Current!).KeepWaiting, TimeSpan.FromSeconds(30)));
        Assert.True(picture.IsRendered(3));
        Assert.False(picture.IsRendered(9));
    }

    [Fact]
    public void The_cache_forgets_what_was_not_used_lately_when_it_is_full()
    {
        string[] files = [Path.Combine(_folder, "today"), Path.Combine(_folder, "yesterday"), Path.Combine(_folder, "last_week")];
        foreach (var (file, days) in files.Zip([0, 1, 7]))
        {
            File.WriteAllBytes(file, new byte[400]);
            File.SetLastWriteTimeUtc(file, DateTime.UtcNow.AddDays(-days));
        }
        Picture.FromSvg(Drawing, new PictureCache(_folder, limit: 1000)).At(2);
        Assert.Equal([true, true, false], files.Select(File.Exists));
    }

    [Fact]
    public void On_a_full_disk_the_cache_makes_room_and_takes_none()
    {
        File.WriteAllBytes(Path.Combine(_folder, "today"), new byte[400]);
        Assert.Equal(40, Picture.FromSvg(Drawing, new PictureCache(_folder, reserve: long.MaxValue / 2)).At(2).Image.Width);
        Assert.Empty(Directory.GetFiles(_folder));
    }

    [Fact]
    public void A_picture_has_no_bitmap_and_then_its_old_one_until_the_right_one_is_ready()
    {
        using var picture = Picture.FromSvg(Drawing);
        Assert.Null(picture.GetWithoutWaiting(2).Image);
        Assert.True(SpinWait.SpinUntil(() => picture.GetWithoutWaiting(2).Image is not null, TimeSpan.FromSeconds(30)));
        var small = picture.GetWithoutWaiting(2);
        Assert.Equal(40, small.Image.Width);
        Assert.Same(small.Image, picture.GetWithoutWaiting(5).Image);
        Assert.True(SpinWait.SpinUntil(() => picture.GetWithoutWaiting(5).Image.Width == 100, TimeSpan.FromSeconds(30)));
        Assert.Same(small.Image, picture.GetWithoutWaiting(2).Image);
    }

    [Theory]
    [InlineData("cut short")]
    [InlineData("garbled")]
    [InlineData("emptied")]
    public void A_damaged_cache_entry_is_rendered_again(string damage)
    {
        var whole = ReadCached();
        var file = Assert.Single(Directory.GetFiles(_folder));
        var bytes = File.ReadAllBytes(file);
        if (damage == "cut short") File.WriteAllBytes(file, bytes[..(bytes.Length / 2)]);
        else if (damage == "emptied") File.WriteAllBytes(file, []);
        else
        {
            bytes[bytes.Length / 2] ^= 0x55;
            File.WriteAllBytes(file, bytes);
        }
        Assert.Equal(whole, ReadCached());
        Assert.Equal(whole, ReadCached());
    }

    [Fact]
    public void A_cached_picture_is_there_at_once()
    {
        var whole = Picture.FromSvg(Drawing, new PictureCache(_folder)).At(2);
        using var picture = Picture.FromSvg(Drawing, new PictureCache(_folder));
        Assert.Equal((whole.Image.Width, whole.HasClearEdges), (picture.GetWithoutWaiting(2).Image.Width, picture.GetWithoutWaiting(2).HasClearEdges));
    }

    [Fact]
    public void Interface_pictures_have_their_borders_and_bleed()
    {
        using var world = new World(new ManualTime());
        var assets = world.Service<Assets>();
        var panel = assets.Get<Picture>("pictures/ui/panel");
        Assert.Equal((8, new Insets(16, 16, 16, 16), 48), (panel.Bleed, panel.Border, panel.Size.X));
        Assert.Equal((0, false), (assets.Get<Picture>("pictures/gems/gem_fire_1").Bleed, assets.Get<Picture>("pictures/gems/gem_fire_1").IsSliced));
        Assert.Contains("pictures/ui/none", Assert.Throws<FileNotFoundException>(() => assets.Get<Picture>("pictures/ui/none")).Message);
    }

    [Fact]
    public void A_region_can_be_used_as_a_picture()
    {
        using var picture = Picture.FromSvg(Drawing);
        using var half = picture.Region(new(5, 0, 10, 10));
        var pixels = Read(half);
        Assert.Equal((10f, SKColors.Red, 0), (half.Size.X, pixels[5], pixels[15].Alpha));
    }

    public void Dispose() => Directory.Delete(_folder, true);

    /// <summary>Also closes the file in the cache, which Windows wouldn't let anybody change otherwise.</summary>
    private SKColor[] ReadCached()
    {
        using var picture = Picture.FromSvg(Drawing, new PictureCache(_folder));
        return Read(picture);
    }

    private static SKColor[] Read(Picture picture)
    {
        using var bitmap = SKBitmap.FromImage(picture.At(2).Image);
        return bitmap.Pixels;
    }
}
