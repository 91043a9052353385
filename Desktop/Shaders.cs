/*
 * Answers an address with the source of a built-in shader, vertex and fragment part in one text.
 * One writes plain white where only depth matters, two copy or blur the texture Source, and one
 * lights vertex colours and tints them. The copying pair takes position.xy directly as clip
 * coordinates, so its mesh must span -1 to 1 to fill the target.
 */
using Quarrymoor.Engine.Rendering;

namespace Quarrymoor.Desktop;

/// <summary>The few shaders that the engine itself needs.</summary>
internal static class Shaders
{
    /// <summary>
    /// An unknown address gives null, and a known one a new Shader at each call. The blur weighs 5
    /// by 5 samples by (3 - |x|) * (3 - |y|): one axis sums to 1 + 2 + 3 + 2 + 1 = 9, hence the
    /// division by 81. Light in "color" runs from .6 facing away to 1 facing the light.
    /// </summary>
    public static Shader? Own(string address) =>
        address switch
        {
            "shadow" => new(
                address,
                """
                #vertex
                void vertex() { place(world(position)); }
                #fragment
                void fragment() { pixel = vec4(1.); }
                """
            ),
            "plain" => new(
                address,
                """
                uniform sampler2D Source;
                #vertex
                out vec2 uv;
                void vertex() { uv = coordinate; gl_Position = vec4(position.xy, 0., 1.); }
                #fragment
                in vec2 uv;
                void fragment() { pixel = texture(Source, uv); }
                """
            ),
            "blur" => new(
                address,
                """
                uniform sampler2D Source;
                uniform vec4 Step;
                #vertex
                out vec2 uv;
                void vertex() { uv = coordinate; gl_Position = vec4(position.xy, 0., 1.); }
                #fragment
                in vec2 uv;
                void fragment() {
                  vec4 sum = vec4(0.);
                  for (int x = -2; x <= 2; x++) for (int y = -2; y <= 2; y++)
                      sum += texture(Source, uv + Step.xy * vec2(x, y)) * (3. - abs(float(x))) * (3. - abs(float(y)));
                  pixel = sum / 81.;
                }
                """
            ),
            "color" => new(
                address,
                """
                uniform vec4 Tint;
                #vertex
                out vec4 tone;
                void vertex() {
                  place(world(position));
                  float light = .6 + .4 * max(0., dot(turned(normal), normalize(vec3(-.5, .8, -.4))));
                  tone = vec4(color.rgb * light, color.a);
                }
                #fragment
                in vec4 tone;
                void fragment() { pixel = tone * mix(vec4(1.), vec4(Tint.rgb, 1.), Tint.a); }
                """
            ),
            _ => null,
        };
}
