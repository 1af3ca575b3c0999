/*
 * Defines four named tests: an on/off pair and an above/below pair.
 */
namespace Vantorial.Engine;

public enum AnimatorTest { On, Off, Above, Below }
