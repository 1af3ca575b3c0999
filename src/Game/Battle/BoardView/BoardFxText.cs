using System.Numerics;
using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>A text over the board. Its labels name what they show: "{comboCount}", "{comboText}", "{comboMessage}", "{hero}", "{skill}".</summary>
public sealed class BoardFxText : Component, ILateUpdate
{
    /// <summary>The factor by which each further match enlarges the text, and the maximum of all together.</summary>
    private const float Growth = 1.12f, MaxGrowth = 1.6f;

    private const float GrowthTime = 0.15f;

    /// <summary>The runs of the light over the letters per second.</summary>
    private const float FaceSpeed = 0.5f;

    private static readonly string[] Keys = ["skill", "hero", "comboText", "comboCount", "comboMessage"];

    private readonly Dictionary<string, string> _values = [];
    private readonly Dictionary<Label, string> _formats = new(ReferenceEqualityComparer.Instance);
    private readonly List<Label> _labels = [];
    private readonly List<Drawable> _pictures = [];
    private Vector3 _scale;
    private float _growth = 1;
    private Color _face;

    /// <summary>The text styles by affinity. Other affinities keep the style of the template.</summary>
    [Set] public List<AffinityMaterial> AffinityMaterials { get; set; } = [];

    /// <summary>Whether the text is inactive, below its pool's object.</summary>
    public bool IsDetached { get; private set; } = true;

    /// <summary>Creates an inactive copy of the template.</summary>
    public static BoardFxText CreateText(SceneObject template, SceneObject park)
    {
        var text = template.Copy(park).Need<BoardFxText>();
        text.Object.Active = false;
        return text;
    }

    /// <param name="strings">The values of the placeholders. Missing ones are empty.</param>
    public void SetText(IReadOnlyDictionary<string, string> strings, AffinityID affinity)
    {
        _face = affinity.GetTextColor();
        foreach (var key in Keys) _values[key] = strings.GetValueOrDefault(key, "");
        foreach (var label in _labels)
        {
            if (!_formats.TryGetValue(label, out var format))
            {
                _formats[label] = format = label.Text;
                label.DoNotLocalize = true;
            }
            label.Text = format.Inject(_values);
            foreach (var entry in AffinityMaterials)
            {
                if (entry.Affinity != affinity) continue;
                label.Material = entry.Material;
                break;
            }
        }
    }

    /// <summary>Sets the opacity of the text and its background.</summary>
    public void SetAlpha(float alpha)
    {
        foreach (var picture in _pictures) picture.Color = picture.Color.WithAlpha(alpha);
    }

    /// <summary>Enlarges the text a little, until it is detached.</summary>
    public void Grow()
    {
        _growth = MathF.Min(_growth * Growth, MaxGrowth);
        Transform.CancelTweens();
        Transform.ScaleTo(_scale * _growth, GrowthTime, Ease.BackOut);
    }

    /// <param name="position">In the world.</param>
    public void AttachToContainer(SceneObject container, Vector3 position)
    {
        IsDetached = false;
        Object.SetParent(container);
        Transform.Position = position;
        Object.Active = true;
    }

    public void Detach(SceneObject park)
    {
        IsDetached = true;
        SetAlpha(1);
        Object.Active = false;
        Transform.CancelTweens();
        (Transform.LocalScale, _growth) = (_scale, 1);
        Object.SetParent(park, keepPlace: true);
    }

    /// <summary>Moves a light over the letters, in the colour of the affinity.</summary>
    public void LateUpdate()
    {
        if (IsDetached) return;
        var (left, right) = (ColorAt(0), ColorAt(0.25f));
        foreach (var label in _labels) label.Gradient = new(left, right, left, right);

        Color ColorAt(float delay) => Color.Lerp(_face, Color.White, 0.5f + 0.5f * MathF.Cos(MathF.Tau * (float)(Clock.Time * FaceSpeed % 1 - delay)));
    }

    protected override void OnCreated()
    {
        _scale = Transform.LocalScale;
        Object.CollectBelow(_labels, inactiveToo: true);
        Object.CollectBelow(_pictures, inactiveToo: true);
    }

    [Owned]
    public sealed class AffinityMaterial
    {
        [Set] public AffinityID Affinity { get; init; }
        [Set] public Material? Material { get; init; }
    }
}
