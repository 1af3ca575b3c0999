using System.Collections;
using System.Reflection;
using Vantorial.Engine;

namespace QV;

/// <summary>The features of a world, and the places that their screens declare.</summary>
public sealed class Features
{
    private readonly List<Feature> _all = [];
    private readonly Dictionary<string, Func<string, SceneModel?>> _places = [];

    /// <summary>
    /// Maps each place to a function that creates its model from the argument after the first slash, or returns null
    /// if the argument is invalid.
    /// </summary>
    public IReadOnlyDictionary<string, Func<string, SceneModel?>> Places => _places;

    /// <summary>Finds the features and places of an assembly, and registers them.</summary>
    public void Add(Assembly assembly, World world)
    {
        foreach (var type in DerivedTypes.Find(assembly, typeof(SceneModel), typeof(AutomaticModal), typeof(DebugCategory), typeof(Feature)))
        {
            if (type.IsSubclassOf(typeof(SceneModel))) AddPlaces(type);
            else if (type.IsSubclassOf(typeof(AutomaticModal))) world.Service<AutomaticModals>().Add((AutomaticModal)Activator.CreateInstance(type)!);
            else if (type.IsSubclassOf(typeof(DebugCategory))) world.Service<DebugCategories>().Add(type);
            else
            {
                var feature = (Feature)Activator.CreateInstance(type)!;
                _all.Add(feature);
                feature.Register(world);
            }
        }
    }

    /// <summary>Opens another screen at a place. Tests use it for screens that need a server.</summary>
    public void Replace(string place, Func<string, SceneModel?> create) => _places[place] = create;

    public IEnumerable<AnalyticsModule> CreateAnalyticsModules() => _all.SelectMany(feature => feature.CreateAnalyticsModules());

    public void SignedIn()
    {
        foreach (var feature in _all) feature.SignedIn();
    }

    public IEnumerator CatchUp()
    {
        foreach (var feature in _all)
            if (feature.CatchUp() is { } steps) yield return steps;
    }

    public SceneModel? FirstScreen() => _all.Select(feature => feature.FirstScreen()).FirstOrDefault(screen => screen is not null);

    public void Restarted()
    {
        foreach (var feature in _all) feature.Restarted();
    }

    /// <summary>Lets all features save before the program ends. The host runs further frames until the condition holds.</summary>
    public Func<bool> Closing()
    {
        var saving = _all.Select(static feature => feature.Closing()).OfType<IWait>().ToList();
        return () => !saving.Exists(static wait => wait.KeepWaiting);
    }

    private void AddPlaces(Type model)
    {
        AddAll(model.GetCustomAttributes<PlaceAttribute>(inherit: false), _ => (SceneModel)Activator.CreateInstance(model)!);
        foreach (var method in model.GetMethods(BindingFlags.Static | BindingFlags.Public | BindingFlags.DeclaredOnly))
            if (method.GetCustomAttributes<PlaceAttribute>().ToList() is { Count: > 0 } places)
                AddAll(places, method.CreateDelegate<Func<string, SceneModel?>>());

        void AddAll(IEnumerable<PlaceAttribute> places, Func<string, SceneModel?> create)
        {
            foreach (var place in places)
                if (!_places.TryAdd(place.Name, create))
                    throw new InvalidOperationException($"{model.Name} declares the place \"{place.Name}\", which another screen has declared already");
        }
    }
}
