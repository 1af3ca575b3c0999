using QV.Config;
using Vantorial.Engine;

namespace QV;

public abstract class SkinCardElement : CardElement
{
    public abstract void Setup(Skin? skin, Component source, Color scrimColor);

    protected static Grade? GradeOf(Skin? skin) => skin is null ? null : ConfigManager.Data.Grades?.GetValueOrDefault(skin.GradeId);
}
