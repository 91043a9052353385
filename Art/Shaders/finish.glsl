// The picture on its way to the screen: edges are smoothed, then the whole is graded.
uniform sampler2D Source;
uniform vec4 Grade, Shadows, SunTint;

#vertex
out vec2 uv;
void vertex() { uv = coordinate; gl_Position = vec4(position.xy, 0., 1.); }

#fragment
in vec2 uv;
float light(vec2 at) { return dot(texture(Source, at).rgb, vec3(.3, .55, .15)); }

void fragment() {
  vec2 texel = 1. / vec2(textureSize(Source, 0));
  vec3 colour = texture(Source, uv).rgb;
  float m = dot(colour, vec3(.3, .55, .15));
  float a = light(uv - texel), b = light(uv + vec2(1., -1.)*texel), c = light(uv + vec2(-1., 1.)*texel), d = light(uv + texel);
  float lo = min(m, min(min(a, b), min(c, d))), hi = max(m, max(max(a, b), max(c, d)));
  if (hi - lo > max(.04, .1*hi)) {
    vec2 e = vec2(c + d - a - b, a + c - b - d);
    e = clamp(e / (min(abs(e.x), abs(e.y)) + max(.03*(a + b + c + d), .008)), -6., 6.) * texel;
    colour = .5*(texture(Source, uv - .3*e).rgb + texture(Source, uv + .3*e).rgb);
  }
  vec3 k = mix(colour, colour*colour*(3. - 2.*colour), Grade.x);
  float l = dot(k, vec3(.3, .55, .15));
  k = mix(vec3(l), k, Grade.y) + Shadows.rgb*(1. - l)*(1. - l);
  k *= mix(SunTint.rgb, 2. - SunTint.rgb, (uv.x - uv.y + 1.)*.5) * (1. - Grade.z*dot(uv - .5, uv - .5));
  float g = max(0., 1. - length((uv - vec2(.05, 1.05))*vec2(1., .8)));
  k += vec3(.07, .045, .01)*g*g;
  float grain = fract(52.9829189*fract(dot(gl_FragCoord.xy, vec2(.06711056, .00583715))));      // else the quiet sky has stripes
  pixel = vec4(k + (grain - .5)/255., 1.);
}
