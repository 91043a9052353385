// Everything solid. The light is reckoned at each corner; a pixel only mixes, with the sun's shadow between.
vec3 fogColour(vec3 p, float light) {
  vec3 f = mix(_GFogShade.rgb, mix(_GFogA.rgb, _GFogB.rgb, smoothstep(-8., 16., p.z*.5 - p.x)), light);
  return f*f;
}
float away(vec3 p) { return length(max(abs(p.xz - _GPlace.xy) - _GPlace.zw, 0.)); }

#vertex
uniform vec4 Tint;
uniform vec4 Glow;
out vec3 dim, lit, fogged, shadowAt;
out float fog;

float ramp(float d) { return .5*smoothstep(0., .1, d) + .5*smoothstep(.42, .58, d); }

vec3 lamp(vec4 at, vec4 colour, vec3 p, vec3 n) {
  if (at.w <= 0.) return vec3(0.);
  vec3 way = at.xyz - p;
  float l = length(way), f = max(0., 1. - l/at.w);
  return colour.rgb * f*f * (.25 + .75*max(0., .8*dot(n, way/max(l, .001)) + .2));
}

void vertex() {
  vec3 p = world(position), n = turned(normal);
  float t = _GTime.x, glow = coordinate.x + Glow.x, ao = color.a;
  p.xz += coordinate.y * .25 * vec2(sin(t*1.7 + p.x*1.3 + p.z), cos(t*1.3 + p.z*1.7));
  vec3 c = color.rgb * mix(vec3(1.), Tint.rgb, Tint.a);
  c *= c;

  vec2 q = p.xz - _GSun.xz*p.y/_GSun.y + vec2(t*.12, 0.);
  float cloud = smoothstep(.1, .9, sin(q.x*.42 + 1.4*sin(q.y*.31)) * sin(q.y*.47 + q.x*.13 + 5.5));
  lit = c * _GSunColor.rgb * ramp(dot(n, _GSun.xyz)) * mix(.7, 1., ao) * (1. - _GClouds.x*cloud);

  vec3 around = mix(_GGround.rgb, _GSky.rgb, n.y*.5 + .5) * ao;
  around += lamp(_GLamp0, _GLampColor0, p, n) + lamp(_GLamp1, _GLampColor1, p, n) + lamp(_GLamp2, _GLampColor2, p, n) + lamp(_GLamp3, _GLampColor3, p, n);
  dim = c * around + c * glow * 1.6;

  fog = max(smoothstep(_GFogY.x, _GFogY.y, p.y + .25*sin(p.x*1.1)*sin(p.z*.9 + 1.)), .8*smoothstep(1.5, 8., away(p)));
  fogged = fogColour(p, .62);
  vec4 s = vec4(p + n*.05, 1.);
  shadowAt = vec3(dot(_GSunMatrix0, s), dot(_GSunMatrix1, s), dot(_GSunMatrix2, s))*.5 + .5;
  place(p);
}

#fragment
uniform sampler2DShadow _GShadowMap;
in vec3 dim, lit, fogged, shadowAt;
in float fog;

void fragment() {
  float t = 1.3/704.;
  vec3 at = clamp(shadowAt, 0., 1.);
  float s = (texture(_GShadowMap, at + vec3(t, .5*t, 0.)) + texture(_GShadowMap, at + vec3(-t, .5*t, 0.)) + texture(_GShadowMap, at + vec3(0., -t, 0.))) / 3.;
  vec2 rim = abs(shadowAt.xy - .5);
  s = max(s, smoothstep(.47, .5, max(rim.x, rim.y)));      // beyond the map the sun shines
  pixel = vec4(sqrt(mix(dim + lit*s, fogged, fog)), 1.);
}
