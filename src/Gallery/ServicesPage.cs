using System.Collections;
using Vantorial.Engine;

namespace QV;

/// <summary>Demonstrates the engine's services other than scenes in the gallery.</summary>
public sealed class ServicesPage : Component
{
    private const string NoteKey = "Gallery/Note", VisitsKey = "Gallery/Visits";
    private const double Megabyte = 1 << 20;

    [Set] public required InputField Note { get; set; }
    [Set] public required Label Visits { get; set; }
    [Set] public required Label Facts { get; set; }

    /// <summary>Shows the content of the bundle.</summary>
    [Set] public required SceneObject Shelf { get; set; }

    private StoredSettings Settings => World.Service<StoredSettings>();
    private Device Device => World.Service<Device>();

    public void Keep(string note) => Settings.Set(NoteKey, note);

    public void Copy() => World.Service<Clipboard>().Text = Facts.Text;

    public void Browse() => Device.OpenAddress("https://example.com/");

    /// <summary>Packs some pictures into a bundle, as a server would, and loads them from it.</summary>
    public void Fetch()
    {
        StopRoutines();
        foreach (var gem in Shelf.Children) gem.Destroy();
        StartRoutine(Unpack());
    }

    protected override void OnCreated()
    {
        var visits = Settings.GetInt(VisitsKey) + 1;
        Settings.Set(VisitsKey, visits);
        Settings.Save();
        Note.Text = Settings.GetText(NoteKey);
        Visits.Text = visits == 1 ? "Your first visit" : $"Visit number {visits}";
        Facts.Text =
            $"{Device.Model}\n{Device.Processor}, {Device.MemoryTotal / Megabyte:N0} MB, {Device.MemoryUsed / Megabyte:N0} of them ours\n{Device.Graphics}\n"
                + $"{Device.Language}, {(Device.IsOnline ? "online" : "offline")}";
    }

    protected override void OnDestroyed() => Settings.Save();

    private IEnumerator Unpack()
    {
        var assets = World.Service<Assets>();
        var file = Path.Combine(Device.CacheFolder, "gems.bin");
        string[] gems =
            ["pictures/gems/gem_fire_3", "pictures/gems/gem_earth_3", "pictures/gems/gem_water_3", "pictures/gems/gem_light_3", "pictures/gems/gem_dark_3"];
        var packing = World.Service<Workers>().Run(() =>
        {
            var packed = BundleFile.Pack(assets.Folder, gems.Select(gem => $"{gem}.svg"));
            File.WriteAllBytes(file, packed);
            return BundleFile.Checksum(packed);
        });
        yield return packing;

        using var load = World.Service<BundleCache>().Load(file, packing.Result);
        yield return load;
        using var bundle = load.Bundle ?? throw new IOException(load.Error);
        foreach (var gem in gems)
        {
            var picture = bundle.Load<Picture>(gem);
            yield return picture;
            new SceneObject(gem, Shelf).Add(new Image { Picture = picture.Asset });
            yield return Wait.Seconds(0.1);
        }
    }
}
